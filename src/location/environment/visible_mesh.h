#pragma once
#include "prelude.h"

// Knows whether any camera sees the picture on its object.
class VisibleMesh : public Component {
public:
    void OnVisible() override { isOn = true; }
    void OnInvisible() override { isOn = false; }
    bool isOn = false;
};
