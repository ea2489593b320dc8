#pragma once
#include "core/singletons/mono_singleton.h"
#include "core/startup/game_loader.h"

class SavesData;
struct DTOLoadingStage;
namespace SceneBuilder {
class ISceneFacade;
}

// Starts the game, and from then on changes its scenes: the locations, one at a time, and over them the hidden-object
// level. Each change hides behind a loading screen; OnSceneChanged tells when it is complete.
class SceneLoader : public MonoSingleton<SceneLoader> {
public:
    static void Describe(ClassInfo<SceneLoader>& c) {
        c.Base<Component>();
        FIELDS(c, gameLoader);
    }

    Event<std::string, std::string> OnSceneChanged; // from, to
    Event<std::string> OnStartLoadScene;            // the old scene is about to be left
    Event<> OnGameStart;                            // once: the first location is there

    const std::string& LastSceneName() const { return lastSceneName; }
    const std::string& CurrentSceneName() const { return currentSceneName; }
    const std::string& LoadingSceneName() const { return loadingSceneName; } // empty between changes
    bool IsSceneLoading() const { return isSceneLoading; }
    static bool IsInBuddyScene(); // the player is in Pim's valley
    // For tests: as if that scene had just been loaded.
    void SetCurrentSceneName(std::string name) {
        lastSceneName = std::exchange(currentSceneName, std::move(name));
        OnSceneChanged.Raise(lastSceneName, currentSceneName);
    }

    // To a location: without a name, the one in which the player was last. Also leaves a level. While a scene is being
    // loaded, further requests are passed over.
    void LoadGardenScene(const std::string& sceneName = {}, Action<> actionBeforeLoad = {},
                         Action<> actionAfterLoad = {});
    void LoadBuddyScene();
    void LoadSceneWithHideLoadingScreen(const std::string& sceneName);
    // Into the hidden-object level, or into it anew.
    void TryStartHO(Action<> callback);

    float GetBundlesLoadingProgressValue() const { return gameLoader ? gameLoader->GetProgressValue() : 0; }
    void HideLoadingScreen();

    static void TrackLoadingStage(const std::string& stageName);
    static DTOLoadingStage CreateLoadingStageData(const Shared<SavesData>& savesData);

    void Init() override;
    void OnStarted() override;

private:
    struct Request {
        std::string name;
        Action<> before, after;
        bool additive = false, unloadActiveScene = true;
    };
    void OnGameLoaded();
    Routine BuildFirstScene();
    // Lets the scene's facade do its work; what fails can be tried again.
    void Build(const Ref<SceneBuilder::ISceneFacade>& facade, const Action<>& built);
    void Load(Request request);
    Routine LoadAfterAnimation(Request request);
    Routine ChangeScene(Request& request);
    void OnSceneLoaded(const std::string& scene, const Action<>& callback);
    void OnSceneReady(const Action<>& callback);
    static Ref<SceneBuilder::ISceneFacade> Facade();

    std::string lastSceneName, currentSceneName, loadingSceneName;
    Ref<IGameLoader> gameLoader;
    bool isSceneLoading = false;
};
