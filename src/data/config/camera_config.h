/*
 * Holds the numbers for moving and zooming a camera as an asset and computes nothing itself.
 * Describe lists the same fields that are declared below, so a new field needs an entry in both
 * places.
 */
#pragma once
#include "engine/animation/curve.h"
#include "engine/assets/asset.h"
#include "prelude.h"

// How the camera of a room to search follows the player's fingers.
class CameraConfig : public engine::Asset {
public:
    static void Describe(ClassInfo<CameraConfig>& c) {
        c.Base<Asset>();
        FIELDS(c, leftBorder, rightBorder, topBorder, bottomBorder, borderCriticalOffset);
        FIELDS(c, momentumMultyplier, momentumFriction, maxMomentumFriction, momentumFrictionLoss, minCameraMomentum);
        FIELDS(c, moveEaseType, moveBorderReturnTime);
        FIELDS(c, minScale, maxScale, centerScale, zoomSpeed, borderReturnValue, borderReturnTime, easeType,
               scaleMoveCoef);
    }

    // ---- Moving
    float leftBorder = 0, rightBorder = 0, topBorder = 0, bottomBorder = 0, borderCriticalOffset = 0;
    float momentumMultyplier = 0, momentumFriction = 0, maxMomentumFriction = 0, momentumFrictionLoss = 0;
    float minCameraMomentum = 0;
    engine::Ease moveEaseType = engine::Ease::Default;
    // Moving has its own ease and return time; borderReturnTime and easeType further down belong
    // to zooming.
    float moveBorderReturnTime = 0;

    // ---- Zooming
    float minScale = 0, maxScale = 0, centerScale = 0, zoomSpeed = 0;
    // The numbers start at 0, so minScale and maxScale span no range until the asset sets them.
    float borderReturnValue = 0, borderReturnTime = 0;
    engine::Ease easeType = engine::Ease::Default;
    float scaleMoveCoef = 0;
};
