// Projections and poses in the layout that the GPU expects: column by column.
#pragma once

#include <array>

#include "engine/Math.h"

struct Matrix {
    std::array<float, 16> cells{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // From world to view space: x right, y up, z into the screen.
    static Matrix View(Vector3 eye, Quaternion rotation);
    static Matrix Perspective(float fieldOfView, float aspect, float nearClip, float farClip);
    static Matrix Orthographic(float halfHeight, float aspect, float nearClip, float farClip);

    friend Matrix operator*(const Matrix& a, const Matrix& b);
    // Includes the fourth coordinate, for the perspective divide.
    std::array<float, 4> Apply(Vector3 point) const;
};
