#pragma once
#include "services/store/store.h"
#include "ui/windows/game_waits.h"

class CrateView;
class HalfFigure;
namespace engine {
class ClipPlayer;
class Image;
class Sprite;
class Text;
} // namespace engine

// The rehearsal store's stage, Juniper's theatre of paper: what one gets stands on it, and the purse tells what is left
// of this month's play money. It lies over everything.
class StoreSheet : public Component {
public:
    static void Describe(ClassInfo<StoreSheet>& c);
    static void SetUp(); // the store asks here from now on
    static const Ref<StoreSheet>& Current() { return current; }

    void Accept();
    void Decline();
    void OnFrame() override;

private:
    enum class Scene { Question, Thinking, Answer };
    static void Ask(const StoreProduct& product, Action<bool> taken);
    static void ShowOutcome(RehearsalStore::Outcome outcome, Action<bool> again);
    void Open(const StoreProduct& product);
    void ShowPurse();
    void Think();
    void Answer(bool yes);
    void End(bool yes);

    static inline Ref<StoreSheet> current;
    Ref<engine::ClipPlayer> theatre;
    Ref<CrateView> crate;
    Ref<engine::Text> titleText, pauseText, rehearsal, purseText, purseHint, words, lastWords, priceText;
    Ref<SceneObject> pause, sign, price, acceptButton, declineButton, waiting;
    Ref<HalfFigure> who;
    Ref<engine::Image> purse;
    Ref<engine::Sprite> emptyPurse;

    Scene scene = Scene::Question;
    Action<bool> answer;
    GameWaits gameWaits;
};
