#pragma once
#include "economy/products/products_pack.h"
#include "engine/animation/clip_player.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/text.h"

class LineEventItem;

// A height at which a present hangs. A tap on it shows what is inside. Once it was reached it hops off, and there is a
// tick.
class RevuzuZavidavivUIPart : public Component {
public:
    static void Describe(ClassInfo<RevuzuZavidavivUIPart>& c);
    void SetupItem(bool completed, const Ref<Products::ProductsPackWithLevel>& itsReward);
    void Open();
    bool IsOpen() const { return checkmark->IsActiveSelf(); }
    void ProductInfoClick();
    int StageValue() const { return reward ? reward->level : 0; }
    const Ref<SceneObject>& CatPoint() const { return catPoint; }

private:
    Ref<SceneObject> giftRoot, counterBlock, checkmark, catPoint;
    Ref<engine::Text> progressText;
    Ref<Products::ProductsPackWithLevel> reward;
};

// The sunflower beside its ladder, a leaf for each level. Marmalade sits on the last height that was reached. What has
// come since the player last looked grows before their eyes. In the end she bends over the gutter and looks in at a
// window.
class RevuzuZavidavivProgressView : public Component {
public:
    static void Describe(ClassInfo<RevuzuZavidavivProgressView>& c);
    void Initialize(const Ref<LineEventItem>& event);

private:
    struct Face {
        static void Describe(ClassInfo<Face>& c) { FIELDS(c, from, sprite); }
        int from = 0; // the level
        Ref<engine::Sprite> sprite;
    };
    float HeightOf(float level) const { return ground + step * level; }
    void ShowLevel(float level);
    void LookIn(bool yes);
    void ScrollTo(float height); // a little below the middle
    void ShowLeaves(int count);
    void PlaceCat(int level);
    Routine Grow(int from, int to, bool isAtTheEnd);
    Routine Jump(Vector3 to, const char* clip, float seconds); // that she is in the air

    std::vector<Ref<RevuzuZavidavivUIPart>> uiParts; // one a present, placed by its level
    Ref<SceneObject> defaultCatPosition, lastCatPosition;
    Ref<engine::ClipPlayer> catController;
    Ref<engine::RectTransform> stalk;
    Ref<engine::Image> flower, leaf;              // a leaf to copy
    std::vector<Ref<engine::Sprite>> leafSprites; // from the youngest to the oldest
    std::vector<Face> faces;
    Ref<SceneObject> looksIn; // her head and the upper end of the stalk, bent; it stands where that begins
    Ref<engine::ScrollRect> scroll;
    float ground = 0, step = 0; // where level 0 is, and how far it is to the next

    std::vector<Ref<engine::Image>> leaves;
    int shownLevel = -1;
    RoutineHandle growing;
};
