#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/ui/control.h"
#include "match3/levels/level_data.h"

class Match3LevelAnalyticsCollector;
namespace engine {
class Canvas;
class SpriteRenderer;
} // namespace engine

namespace Match3Engine {

struct IMatch3TaskLogicHandler;

// The way into match-3 and out of it. Levels have no scene of their own: it switches the location off and the board on,
// reads the level's files and sets the session going. Any change of scene ends that. Lives as long as the game.
class LevelLoadController : public MonoSingleton<LevelLoadController> {
public:
    static void Describe(ClassInfo<LevelLoadController>& c);
    void Init() override;
    void OnDestroyed() override;

    // ---- Which row of levels is played
    static Match3Type GetMatch3Type() { return match3Type; }
    static void SetMatch3Type(Match3Type type); // its manager becomes the current one
    static inline std::string PromoType;        // the event whose levels they are, or empty
    static inline int CurrentLevel = 0;         // of that event
    static Match3LevelType GetMatch3LevelType() { return {match3Type, PromoType}; }
    static void DisableEvent(); // the main ladder
    // The main ladder's coming level, as the stall and the journal offer it.
    static void OpenStall();

    // ---- In and out
    void Prepare(); // while the player still looks at something else; what is there isn't read again
    // With the current manager's level. One that can't be read leaves the player where they are, with a word.
    void StartMatch3Game();
    engine::ControlEvent<> OnFinishLoad; // its board is built, and doesn't take touches yet
    void EndMatch3Game();
    Ref<SceneObject> match3Scenelet; // all that is seen of a level
    bool IsPlaying() const { return match3Scenelet->IsActiveSelf(); }
    const Ref<engine::Canvas>& HUDCanvas() const { return hudCanvas; }

    // ---- One level. Its board waits out of sight for ShowLevel.
    void LoadLevel(int levelNum);
    void LoadCurrLevel(); // once more, from its beginning
    void ShowLevel();
    int LoadedLevelNum() const { return loadedLevelNum; }
    // Any checked level, with the balance that stands in `currLevelBalance`; also without a HUD and a game.
    void PlayLevel(int levelNum, Shared<FieldData> level);
    // Of the try that was begun last.
    const Shared<Match3LevelAnalyticsCollector>& Analytics() const { return analytics; }
    void OnLevelEnd(bool result);

    // ---- The files. Each of these makes the level and its balance the current ones; only another level is read anew.
    Shared<FieldData> GetFieldData(int levelNum);     // none, with an error, when it is missing or broken
    OrderedMap<int, int> GetLevelTasks(int levelNum); // how much of each, as the player counts
    OrderedMap<int, int> GetCurrLevelTasks() { return GetLevelTasks(loadedLevelNum); }
    int GetLevelComplexity(int levelNum); // -1 without such a level
    Shared<FieldData> currFieldData;
    std::optional<Match3Level::LevelBalance> currLevelBalance;

    // ---- A level for a tutorial, which the next StartMatch3Game plays
    void LoadFUELevel(int levelNum, Action<bool> onComplete);
    void OnFUELevelCompeted(bool res) { std::exchange(onFUELevelComplete, {})(res); }

    // ---- Levels in a row
    void SetLevelSequence(Match3Type mod, std::vector<int> sequence = {});
    static bool IsSequenceModeSequence() { return match3Type != Match3Type::Default && match3Type != Match3Type::FUE; }
    bool IsSequenceComplete() const { return IsSequenceModeSequence() && CurrSequenceNum >= CurrSequenceLength(); }
    int CurrSequenceLength() const { return int(levelSequence.size()); }
    int CurrSequenceNum = 0; // from 1
    // These open the level's window; false where there is no such level.
    bool LoadLevelFromSequence(int num);
    bool LoadLevelFromSequenceTournament(int levelNum);
    bool LoadNextLevelFromSequence();
    bool RestartLevelSequence() { return LoadLevelFromSequence(1); }

private:
    Routine ReadPieces();
    void AnalizeMatch3LevelFruits(FieldData& level) const;
    void SetTaskLogics();
    void ClearTaskLogics();

    static inline Match3Type match3Type = Match3Type::Default;
    Ref<engine::Canvas> hudCanvas;
    Ref<engine::SpriteRenderer> backdrop;

    std::optional<Match3Level::LevelsBalance> levelsBalance;
    std::string currPath; // from which `currFieldData` was read
    int loadedLevelNum = 0;
    std::vector<int> levelSequence;
    Action<bool> onFUELevelComplete;
    std::vector<Ref<IMatch3TaskLogicHandler>> taskLogics;
    Shared<Match3LevelAnalyticsCollector> analytics;
};

} // namespace Match3Engine

using Match3Engine::LevelLoadController;
