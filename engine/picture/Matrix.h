// Projections and poses as the graphics card wants them: four columns.
#pragma once

#include <array>

#include "engine/Math.h"

struct Matrix {
    std::array<float, 16> cells{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    // From the world to what an eye there sees: x right, y up, z into the picture.
    static Matrix View(Vector3 eye, Quaternion rotation);
    static Matrix Perspective(float fieldOfView, float aspect, float nearClip, float farClip);
    static Matrix Orthographic(float halfHeight, float aspect, float nearClip, float farClip);

    friend Matrix operator*(const Matrix& a, const Matrix& b);
    // With the fourth number, by which a perspective divides.
    std::array<float, 4> Apply(Vector3 point) const;
};
