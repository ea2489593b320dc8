#pragma once
#include "data/older_game/tutorial_data.h"
#include "engine/assets/asset.h"

namespace engine {
class Layout;
}
class TutorialWindow;

// What a lesson of the older game consists of: acts, each of which shows some things and waits for one action.

enum class CompleteActionType {
    OpenHOStartWindow,
    TapHoStartButton,
    TapTaskMenuButton,
    TapAnyArea,
    TapOnHO,
    TapHintButton,
    ZoomIn,
    ZoomOut,
    TapDoIt,
    TapReady,
    LongTapOnChair,
    FinishRenovation,
    WaitPredefinedItem,
    ItemCollected,
    UseKeyBooster,
    UseRadarBooster,
    SelectOption,
    FinishCrachedRenovation,
    OpenFinishHOWindow,
    TapOnBackToRenovationButton,
    HOEnter,
    CompleteHOLevel,
    None,
    TapOnButton,
    ActivateCollection,
    ClansButtonPressed,
    ClansTutorPopupContinuePressed,
    UseChronometerBooster,
    UseFastStartBooster,
};
void Describe(EnumNames<CompleteActionType>& names);

// Something that an act shows or does.
struct TutorialObject {
    static void Describe(ClassInfo<TutorialObject>& c) {}
    virtual ~TutorialObject() = default;
    virtual void Show(TutorialWindow& window) const = 0;
};

struct TutorialArrow : TutorialObject {
    static void Describe(ClassInfo<TutorialArrow>& c);
    void Show(TutorialWindow& window) const override;
    enum class ObjectType { ui, sprite }; // on the window, or in the room
    ObjectType type = ObjectType::ui;
    Vector3 position, rotation, scale{1, 1, 1}; // rotation: degrees
    Vector2 anchor{0.5f, 0.5f};
};

struct TutorialFX : TutorialObject { // an effect in the room
    static void Describe(ClassInfo<TutorialFX>& c);
    void Show(TutorialWindow& window) const override;
    Vector3 position, scale{1, 1, 1};
};

struct TutorialDisabledArea : TutorialObject { // what is dark, and buttons that are not
    static void Describe(ClassInfo<TutorialDisabledArea>& c);
    void Show(TutorialWindow& window) const override;
    Ref<engine::Layout> prefab;
};

struct TutorialPopup : TutorialObject {
    static void Describe(ClassInfo<TutorialPopup>& c);
    void Show(TutorialWindow& window) const override;
    enum class CharacterPosition { none, left, right };
    enum class BubbleType { button, simple };
    enum class BubbleAnchor { right, center, left };
    enum class Tail { none, top, bottom, centerBottom, rightBottom };
    CharacterPosition characterShow = CharacterPosition::none;
    BubbleType bubleType = BubbleType::button;
    BubbleAnchor bubbleAnchor = BubbleAnchor::right;
    Tail tail = Tail::none;
    Vector2 bubblePosition, bubblePixelScale; // the latter is its size
    std::string text;                         // a key of the sheet "HiddenObject", or the words themselves
    bool isOtherPosition = false;             // the bubble is scaled like this
    Vector3 otherPosition;
    bool characterUnderUILayer = false, stopTimers = false;
};

struct TutorialSublingIndex : TutorialObject { // below or above what else is on the screen
    static void Describe(ClassInfo<TutorialSublingIndex>& c);
    void Show(TutorialWindow& window) const override;
    enum class SublingIndex { first, last };
    SublingIndex sublingIndex = SublingIndex::first;
};

struct TutorialCameraManagement : TutorialObject { // the older rooms' camera stands still anyway
    static void Describe(ClassInfo<TutorialCameraManagement>& c);
    void Show(TutorialWindow& window) const override {}
    enum class ActionType { lockCamera, unlockCamera };
    ActionType actionType = ActionType::lockCamera;
};

struct WaitTapHO : TutorialObject { // only this thing may be tapped
    static void Describe(ClassInfo<WaitTapHO>& c);
    void Show(TutorialWindow& window) const override;
    std::string index;
};

struct TutorialAct {
    static void Describe(ClassInfo<TutorialAct>& c) { FIELDS(c, array, completeActionType); }
    std::vector<Shared<TutorialObject>> array;
    CompleteActionType completeActionType = CompleteActionType::OpenHOStartWindow;
};

class TutorialActCollection : public engine::Asset {
public:
    static void Describe(ClassInfo<TutorialActCollection>& c);
    static Ref<TutorialActCollection> Of(TutorialType type); // or none, with an error
    std::vector<TutorialAct> tutorial;
};
