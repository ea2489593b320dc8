/*
 * Checks that a matrix made of place, angles and scale gives these parts back and can be undone,
 * even when flattened along z.
 */
#include "engine/base/math.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {
void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT((a - b).Length(), 1e-4f) << a.x << ' ' << a.y << ' ' << a.z; }
} // namespace

TEST(Matrix, InverseAndAnglesLeadBack) {
    for (const Vector3 angles : {Vector3{0, 0, 30}, Vector3{20, 0, 0}, Vector3{0, -70, 0}, Vector3{15, 40, -120}}) {
        const Matrix m = Matrix::Of({3, -2, 5}, angles, {2, 0.5f, 3});
        ExpectNear(m.Inverse().Point(m.Point({1, 2, 3})), {1, 2, 3});
        ExpectNear(m.Angles(), angles);
        ExpectNear(m.Scale(), {2, 0.5f, 3});
    }
}

TEST(Matrix, FlatPictureCanBeInverted) {
    // With a z scale of 0, x and y still go back: (5 - 1) / 2 = 2 and (3 - 1) / 2 = 1.
    const Matrix m = Matrix::Of({1, 1, 0}, {}, {2, 2, 0});
    ExpectNear(m.Inverse().Point({5, 3, 0}), {2, 1, 0});
}
