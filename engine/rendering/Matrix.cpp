#include "engine/rendering/Matrix.h"

Matrix Matrix::View(Vector3 eye, Quaternion rotation) {
    Vector3 x = rotation * Vector3::Right(), y = rotation * Vector3::Up(),
            z = rotation * Vector3::Forward();
    return {{x.x, y.x, z.x, 0, x.y, y.y, z.y, 0, x.z, y.z, z.z, 0, -Dot(x, eye), -Dot(y, eye),
             -Dot(z, eye), 1}};
}

Matrix Matrix::Perspective(float fieldOfView, float aspect, float nearClip, float farClip) {
    float zoom = 1 / std::tan(fieldOfView * 0.5f * DegreesToRadians);
    float depth = farClip - nearClip;
    return {{zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (farClip + nearClip) / depth, 1, 0, 0,
             -2 * farClip * nearClip / depth, 0}};
}

Matrix Matrix::Orthographic(float halfHeight, float aspect, float nearClip, float farClip) {
    float depth = farClip - nearClip;
    return {{1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 2 / depth, 0, 0, 0,
             -(farClip + nearClip) / depth, 1}};
}

Matrix operator*(const Matrix& a, const Matrix& b) {
    Matrix product;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int k = 0; k < 4; ++k) sum += a.cells[k * 4 + row] * b.cells[column * 4 + k];
            product.cells[column * 4 + row] = sum;
        }
    return product;
}

std::array<float, 4> Matrix::Apply(Vector3 point) const {
    std::array<float, 4> result;
    for (int row = 0; row < 4; ++row)
        result[row] = cells[row] * point.x + cells[4 + row] * point.y + cells[8 + row] * point.z +
                      cells[12 + row];
    return result;
}
