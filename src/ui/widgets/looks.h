#pragma once
#include "engine/draw/renderer.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Small components that change how the elements beside or below them look.

// Shows a picture of a bundle, if that is loaded when the element is made.
class UISpriteLoader : public Component {
public:
    static void Describe(ClassInfo<UISpriteLoader>& c);
    void OnCreated() override { LoadSprite(); }
    void LoadSprite();

private:
    std::string bundleName; // empty: "uibundle"
    std::string spriteName;
    bool loaded = false;
};

class UISpriteVariants : public Component {
public:
    static void Describe(ClassInfo<UISpriteVariants>& c);
    void SwitchToVariant(int index);

private:
    std::vector<Ref<engine::Sprite>> sprites;
    Ref<engine::Image> image;
};

// Gives everything below one colour, or tints it.
class UIColorGroup : public Component {
public:
    enum class SetColorType { Direct, Multiply };
    static void Describe(ClassInfo<UIColorGroup>& c);
    Color GetColor() const { return color; }
    void SetColor(Color value);
    void OnCreated() override { SetColor(color); }

private:
    SetColorType type = SetColorType::Direct;
    Color color;
};
void Describe(EnumNames<UIColorGroup::SetColorType>& names);

// Shows pictures in grey and texts in another one's place, such as what can't be had yet.
class UIViewToBlackWhite : public Component {
public:
    static void Describe(ClassInfo<UIViewToBlackWhite>& c);
    void SwitchToBlackWhite() { Switch(true); }
    void SwitchToDefault() { Switch(false); }

private:
    void Switch(bool grey);
    std::vector<Ref<engine::Image>> targetImages;
    std::vector<Ref<engine::Text>> textDefault, textBW; // in pairs
};

class UIImageGrayscale : public Component {
public:
    void EnableGrayscale(bool enable); // of the picture on its object
};

// The dark cover of a tutorial, open over what it points at.
class CutOutImage : public engine::CutOut {
public:
    void SetTargetRect(Rect border) { SetHole(border); } // in its own space
};

// Fades several pictures of the scene as one, while an animation changes `color`.
class SpritesGroup : public Component {
public:
    static void Describe(ClassInfo<SpritesGroup>& c);
    void OnLateFrame() override;

private:
    std::vector<Ref<engine::SpriteRenderer>> sprites;
    Color color;
    float shown = -1;
};
