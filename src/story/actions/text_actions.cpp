// Actions that tell the story in words and pictures.
#include "story/actions/text_actions.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "engine/assets/pictures.h"
#include "engine/ui/canvas.h"
#include "location/camera/camera_controller.h"
#include "location/characters/base_character.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/movement_controller.h"
#include "location/comics/comics.h"
#include "persistence/bundles/references/asset_bundle_object.h"
#include "story/actions/catalogue.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest.h"
#include "ui/hud/hud_manager.h"
#include "ui/loading/blackout_screen.h"
#include "ui/windows/ui_main_controller.h"

// ---- The beginning of a scene

void ShowCutSceneAction::Describe(ClassInfo<ShowCutSceneAction>& c) {
    c.Base<ScActionBase>();
    FIELDS(c, atlases);
}

void ShowCutSceneAction::Start() {
    ScActionBase::Start();
    // The window is told whether the scene belongs to a quest; ShowTextAction passes the same when
    // it has to open the scene itself.
    Windows()->OpenCutScene(bool(parentQuest));
    // The action is over only when the pictures report that they are ready, so the lines that
    // follow don't begin before them.
    ReadPictures(ThenFinish());
}

void ShowCutSceneAction::ReadPictures(Action<> ready) const {
    engine::Pictures soon;
    // An atlas that can't be found is left out, and the rest are prepared without it.
    for (const std::string& path : atlases)
        if (const auto atlas = engine::FindAsset<engine::Atlas>(path)) soon.Add(atlas);
    soon.Prepare(std::move(ready));
}

// ---- The end of words

static void LowerPanel() {
    // With the window closed there is nothing to lower, so this may be called again or without any
    // words before it.
    if (!Staging::Dialogue()->IsOpened()) return;
    Staging::Dialogue()->HideDialogueBubble();
    Staging::Dialogue()->HideDialoguePanel(false);
}

void LowerTextAction::Start() {
    ScActionBase::Start();
    LowerPanel();
}

void LowerTextAction::Update() {
    // A window that has been closed ends the wait too, as its panel would no longer come to rest.
    if (!Staging::Dialogue()->IsOpened() || !Staging::Dialogue()->IsPanelMoving()) Finish();
}

void LowerTextAction::ForceFinish() {
    ScActionBase::ForceFinish();
    // Done whether or not Start has run, so that a skip doesn't leave the panel standing.
    LowerPanel();
}

// Lowers the panel as its base does, takes the accept button away, and closes the account of the
// lines just shown. That account is kept for quests of the story only.
void HideTextAction::Start() {
    LowerTextAction::Start();
    Staging::Dialogue()->HideAcceptButton();
    if (!parentQuest || !parentQuest->IsOfTheStory()) return;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::DialogShow,
                              AnalyticsUtils::GetDialogShowData(parentQuest->saveId));
    // Comes after the report: its data has to be gathered from the block that is ending, before
    // the next one begins.
    AnalyticsUtils::questAnalyticsData.NextBlock();
}

namespace {

// ---- The end of a scene

struct HideCutSceneAction : InstantAction {
    // Clears away what the actions of a scene have set up. A CameraAction frees the camera when it
    // ends but may leave it following somebody, so here its target is reset as well. Without a
    // camera the windows and the HUD are still put back.
    void Apply() override {
        Staging::Dialogue()->HideDialogueBubble();
        Staging::Dialogue()->HideCutScene();
        if (const Ref<CameraController> camera = Game()->GetMainCamera()) {
            camera->ResetTargetTransform(CommandPriority::Default);
            camera->IsFreezed = false;
        }
        Windows()->HideCutScene();
        Windows()->HUDManager->ShowHUD();
    }
    int GetStepsCount() const override { return 1; }
};

// ---- Lines in the dialogue's panel

// Over as soon as the panel stands.
struct ShowTextAction : ScActionBase {
    static void Describe(ClassInfo<ShowTextAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, text, namePosition);
    }
    void Start() override {
        ScActionBase::Start();
        // Marks when the line begins, for the analytics that HideTextAction sends at the end of
        // the words. It is taken from the unscaled clock, so the game's speed doesn't count.
        AnalyticsUtils::questAnalyticsData.SetStartTime(float(Clock::UnscaledNow()));
        const Ref<CharacterDialog> window = Staging::Dialogue();
        // Lines often follow one another, so the scene and the panel are opened only if they
        // aren't there yet; a further line just replaces the text. Introduce comes before the
        // text, so that the speaker's figure is ready when the words appear.
        if (!window->IsOpened()) Windows()->OpenCutScene(bool(parentQuest));
        if (!window->IsDialoguePanelShown()) window->ShowDialoguePanel();
        Introduce(*window);
        window->ShowDialogText(characterName, text, namePosition);
    }
    void Update() override {
        if (!Staging::Dialogue()->IsOpened() || !Staging::Dialogue()->IsPanelMoving()) Finish();
    }
    // Empty here, for a line without a figure. ShowSuperText fills it, and leaves the rest of
    // Start as it is.
    virtual void Introduce(CharacterDialog&) {}

    std::string characterName, text;
    DialogueNamePosition namePosition = DialogueNamePosition::Left;
};

// With the speaker's figure, while the speaker talks in the garden too. It waits for a tap.
struct ShowSuperText : ShowTextAction {
    static void Describe(ClassInfo<ShowSuperText>& c) {
        c.Base<ShowTextAction>();
        FIELDS(c, directionToLook, dialogueObjectName, spriteName);
    }
    void Introduce(CharacterDialog& window) override {
        // Without an object's name there is no figure whose picture could change. The animation
        // below is asked for in either case.
        if (!dialogueObjectName.empty())
            window.ChangeDialogueSprite(dialogueObjectName, DialogueSceneletSpriteType::Default, spriteName);
        window.PlayDialogueAnimationForceActive(dialogueObjectName);
        Talk(true);
    }
    void Update() override {
        const Ref<CharacterDialog> window = Staging::Dialogue();
        // With the window closed, no tap could ever end this line.
        if (!window->IsOpened()) return Finish();
        // The button appears once the panel has come to rest. From then on WaitsForTap holds,
        // which keeps each further Update from showing it again.
        if (!window->IsPanelMoving() && !window->WaitsForTap()) window->ShowAcceptButton(ThenFinish());
    }
    void Finish() override {
        ScActionBase::Finish();
        // Every way out must switch the talking off again, or the character would go on talking in
        // the garden. That is why ForceFinish goes through here as well.
        Talk(false);
    }
    void ForceFinish() override { Finish(); }
    // Someone who isn't in the location is passed over, and each of the two controllers may be
    // missing. The animation's flag is named after the speaker: "Orvina" has "OrvinaTalking". The
    // direction is set at the end of the talk as well as at its start.
    void Talk(bool talks) const {
        const Ref<BaseCharacter> person = Staging::Person(characterName);
        if (!person) return;
        if (person->MovementController()) person->MovementController()->SetDirection(directionToLook);
        if (person->AnimController()) person->AnimController()->PlayBoolAnimation(characterName + "Talking", talks);
    }

    int directionToLook = -1;
    std::string dialogueObjectName, spriteName;
};

struct DialogueAnimationAction : ScActionBase {
    static void Describe(ClassInfo<DialogueAnimationAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, dialogueObjectName, type, actionValue);
    }
    void Start() override {
        ScActionBase::Start();
        Staging::Dialogue()->PlayDialogueAnimation(dialogueObjectName, type, actionValue);
    }
    void Update() override {
        // The wait is for the object of that name; once nothing plays on it, the scene goes on.
        if (!Staging::Dialogue()->IsAnimationPlaying(dialogueObjectName)) Finish();
    }
    std::string dialogueObjectName, actionValue;
    DialogueObjectActionType type = DialogueObjectActionType::Show;
};

struct ChangeDialogueSpriteAction : PassingAction {
    static void Describe(ClassInfo<ChangeDialogueSpriteAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, dialogueObjectName, spriteName, spriteType);
    }
    void Apply() override { Staging::Dialogue()->ChangeDialogueSprite(dialogueObjectName, spriteType, spriteName); }
    std::string dialogueObjectName, spriteName;
    DialogueSceneletSpriteType spriteType = DialogueSceneletSpriteType::Default;
};

// ---- Bubbles over a character. One who isn't there says nothing, for just as long.

struct BubbleAction : ScActionBase {
    static void Describe(ClassInfo<BubbleAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, isLeftSide);
    }
    // Looks the key up in the sheet, then puts in the texts that the player has given, such as
    // those of SetUserStringAction. If the character is missing no bubble is shown, but the action
    // still runs its time, so the scene keeps its pace.
    void Say(const std::string& key, const char* sheet) const {
        if (const Ref<BaseCharacter> person = Staging::Person(characterName))
            Windows()->HUDManager->ShowDialogueBubble(
                person, DateTimeUtils::ReplaceDialogueTextByUserInput(Language::Get(key, sheet)), GetPriorityWeight(),
                isLeftSide);
    }
    void Finish() override {
        // Asked before the base finishes, as that changes the state. An action skipped before its
        // start has no bubble of its own, and must not take away another's.
        if (IsRunningOrDetached()) Windows()->HUDManager->HideDialogueBubble();
        ScActionBase::Finish();
    }
    void ForceFinish() override { Finish(); }

    std::string characterName = Staging::Heroine;
    bool isLeftSide = false;
};

struct ShowBubbleTextAction : BubbleAction {
    static void Describe(ClassInfo<ShowBubbleTextAction>& c) {
        c.Base<BubbleAction>();
        FIELDS(c, textKey, duration);
    }
    void Start() override {
        ScActionBase::Start();
        Say(textKey, Sheet());
    }
    void Update() override {
        if (Elapsed() > duration) Finish();
    }
    // The only thing in which ShowIdleTextAction differs; Start asks for the sheet through this
    // method.
    virtual const char* Sheet() const { return "Phrases"; }
    std::string textKey;
    float duration = 3;
};

struct ShowIdleTextAction : ShowBubbleTextAction {
    const char* Sheet() const override { return "Idles"; }
};

enum class LocalizationSheet { PHRASES, IDLES };
void Describe(EnumNames<LocalizationSheet>& names) {
    names.Add("PHRASES", LocalizationSheet::PHRASES).Add("IDLES", LocalizationSheet::IDLES);
}

// One of several rows of bubbles, from its start.
struct ShowRandomTextAction : BubbleAction {
    struct BubbleStructContent {
        static void Describe(ClassInfo<BubbleStructContent>& c) { FIELDS(c, key, duration); }
        std::string key;
        float duration = 3;
    };
    struct BubbleStruct {
        static void Describe(ClassInfo<BubbleStruct>& c) { FIELDS(c, bubbleTexts); }
        std::vector<BubbleStructContent> bubbleTexts;
    };
    static void Describe(ClassInfo<ShowRandomTextAction>& c) {
        c.Base<BubbleAction>();
        // `row`, `next` and `ends` aren't listed, since they only follow the course of one run.
        FIELDS(c, localizationSheet, textKeys);
    }
    void Start() override {
        ScActionBase::Start();
        // Drawn once for each run, so all bubbles come from the same row. With an empty list there
        // is no valid row, which SayNext notices before it reads anything.
        row = size_t(Random::Range(0, int(textKeys.size())));
        next = 0;
        SayNext();
    }
    void Update() override {
        // `ends` is set anew with each bubble, so this asks only whether the present one has had
        // its time.
        if (Elapsed() > ends) SayNext();
    }
    void SayNext() {
        // Serves both for a list without rows and for the end of a row. An empty row therefore
        // finishes the action right in Start.
        if (row >= textKeys.size() || next >= textKeys[row].bubbleTexts.size()) return Finish();
        const BubbleStructContent& bubble = textKeys[row].bubbleTexts[next++];
        // Counted from now, not from the start of the row: with bubbles of 3 and 2 seconds, the
        // second comes just after 3 and the action ends just after 5.
        ends = Elapsed() + bubble.duration;
        Say(bubble.key, localizationSheet == LocalizationSheet::IDLES ? "Idles" : "Phrases");
    }

    LocalizationSheet localizationSheet = LocalizationSheet::PHRASES;
    std::vector<BubbleStruct> textKeys;
    size_t row = 0, next = 0;
    double ends = 0;
};

// ---- Comics. One that is missing is passed over.

struct OpenComicsAction : ScActionBase {
    static void Describe(ClassInfo<OpenComicsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, name, bundleName);
    }
    void Start() override {
        ScActionBase::Start();
        const auto layout = engine::AssetStore::Get<engine::Layout>(bundleName, name);
        if (!layout) return Finish();
        comic = layout->Make(&Windows()->GetUICanvas().Object());
        // The comic decides how long this lasts, as it is given ThenFinish to call; Update doesn't
        // end the action.
        comic->Get<BaseComics>()->Open(ThenFinish());
    }
    // Once it covers the screen, the place where the scene goes on may show behind it.
    void Update() override {
        if (Elapsed() > 0.5) Windows()->HUDManager->BlackoutScreen()->Hide();
    }
    void Finish() override {
        ScActionBase::Finish();
        // The comic was made by this action, so it is destroyed here, whether it was seen to its
        // end or skipped. Without a layout there is none.
        if (comic) comic->Destroy();
    }
    void ForceFinish() override { Finish(); }
    std::string name, bundleName;
    Ref<SceneObject> comic;
};

struct OpenSpineComicsAction : ScActionBase {
    static void Describe(ClassInfo<OpenSpineComicsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, spineComics);
    }
    void Start() override {
        ScActionBase::Start();
        Show(0);
    }
    // Plays the comics one after another: the end of each calls Show with the next index, and an
    // index past the last finishes the action. If the second of three can't be loaded, the indices
    // go 0, 1, 2, 3, and 1 opens nothing. An empty list finishes at once.
    void Show(size_t index) {
        if (index >= spineComics.size()) return Finish();
        const Ref<BaseSpineComics> source = spineComics[index].GetSource();
        if (!source) return Show(index + 1);
        // The loaded comic serves as a pattern; a copy of it is put on the canvas and opened.
        Clone(*source, &Windows()->GetUICanvas().Object())->Open(WhileRunning([this, index] { Show(index + 1); }));
    }
    std::vector<AssetBundleComponent<BaseSpineComics>> spineComics;
};

} // namespace

// Here too the strings are what scenarios ask for. The base classes that only share code, such as
// BubbleAction, have no row and can't be named.
void AddTextActions() {
    Classes::Add<ShowCutSceneAction>("ShowCutSceneAction");
    Classes::Add<HideCutSceneAction>("HideCutSceneAction");
    Classes::Add<ShowTextAction>("ShowTextAction");
    Classes::Add<ShowSuperText>("ShowSuperText");
    Classes::Add<LowerTextAction>("LowerTextAction");
    Classes::Add<HideTextAction>("HideTextAction");
    Classes::Add<DialogueAnimationAction>("DialogueAnimationAction");
    Classes::Add<ChangeDialogueSpriteAction>("ChangeDialogueSpriteAction");
    Classes::Add<ShowBubbleTextAction>("ShowBubbleTextAction");
    Classes::Add<ShowIdleTextAction>("ShowIdleTextAction");
    Classes::Add<ShowRandomTextAction>("ShowRandomTextAction");
    Classes::Add<OpenComicsAction>("OpenComicsAction");
    Classes::Add<OpenSpineComicsAction>("OpenSpineComicsAction");
}
