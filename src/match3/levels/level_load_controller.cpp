/*
 * Turns the chosen row of levels, held in the static `match3Type` and `PromoType`, into a running
 * board and takes it down again. GetFieldData finds a level's balance and file and keeps both as
 * the current ones. StartMatch3Game calls it first as a test and then again through LoadLevel,
 * which sets up the HUD, the weights and the task handlers before PlayLevel builds the board and
 * starts the session. EndMatch3Game undoes this and leaves the last level read in memory. The row
 * has to be set before any level is asked for, since both the manager and the folder depend on it.
 */
#include "match3/levels/level_load_controller.h"

#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/scenes/location_rest.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/draw/renderer.h"
#include "engine/formats/tokens.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "events/special_events/parts/match3_parts.h"
#include "events/special_events/special_events_controller.h"
#include "events/subscription/subscription_event.h"
#include "location/characters/characters_controller.h"
#include "location/characters/main_character_ai.h"
#include "match3/board/chip_set.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_loader_xml.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/pool_manager.h"
#include "match3/managers/task_logic.h"
#include "match3/managers/type_manager.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "match3/windows/level_dialog.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/match3/match3_block.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace Match3Engine {

void LevelLoadController::Describe(ClassInfo<LevelLoadController>& c) {
    c.Base<Component>();
    FIELDS(c, match3Scenelet, hudCanvas, backdrop, OnFinishLoad);
}

void LevelLoadController::Init() {
    // It outlives scenes, so it has to hear of each change itself to end a running game; without
    // one, EndMatch3Game returns at once.
    Object().KeepAcrossScenes();
    if (SceneLoader::HasInstance())
        SceneLoader::Instance()->OnStartLoadScene.Add(this, [this](const std::string&) { EndMatch3Game(); });
}

void LevelLoadController::OnDestroyed() {
    ClearTaskLogics(); // or they would stay on the bus, which outlives this one
    // These are static and would otherwise carry the old event into the next instance.
    match3Type = Match3Type::Default;
    PromoType.clear();
    CurrentLevel = 0;
    MonoSingleton::OnDestroyed();
}

void LevelLoadController::SetMatch3Type(Match3Type type) {
    Game()->UpdateGameStatus(type);
    match3Type = type;
}

void LevelLoadController::DisableEvent() {
    SetMatch3Type(Match3Type::Default);
    // With the name left in place, GetFieldData would go on looking in the event's folder.
    PromoType.clear();
}

void LevelLoadController::OpenStall() {
    // Goes first, so that the manager asked on the next line is the main ladder's.
    DisableEvent();
    Game()->CurrentMatch3Getter()->ShowStartWindow();
}

// ---- In and out

void LevelLoadController::Prepare() { StartRoutine(ReadPieces()); }

Routine LevelLoadController::ReadPieces() {
    // One ReadMore for each frame, so that the work is spread out; an empty reference is skipped.
    // The pictures get their turn after all settings are through.
    for (const Ref<MechanicsSettings>& settings : MechanicsManager::Instance()->SettingsFor(match3Type))
        while (settings && settings->ReadMore()) co_await NextFrame();
    engine::Pictures soon;
    soon.AddBundle("match3");
    soon.Prepare({});
}

// Taken in StartMatch3Game and released in EndMatch3Game, so it spans the whole stay in match-3.
static Hold gardenRests;

void LevelLoadController::StartMatch3Game() {
    if (IsPlaying()) return;
    // Everything that can fail is tried before anything is switched, so a refusal has nothing to
    // undo.
    const int levelNum = Game()->CurrentMatch3Getter()->GetMatch3Level();
    // Without the pieces' bundle there would be an empty board, and no way out.
    if (!GetFieldData(levelNum) || !engine::AssetStore::Open("match3"))
        return Windows()->GetWindow("GameInfoDialog")->Open({}, {"GameInfo.NoLevel", false});

    AppUtils::OnMatch3Started();
    gardenRests = LocationRest::Take();
    backdrop->SetSprite(engine::AssetStore::Get<engine::Sprite>("match3", "orchard"));
    match3Scenelet->SetActive(true);
    const Ref<HUDController> hud = Hud();
    hud->Object().SetParent(&hudCanvas->Object(), engine::Keep::Local);
    hud->OpenWindow();
    // The camera needs the HUD's place for the board before LoadLevel builds one.
    FieldCamera::Instance()->boardPlace = hud->boardPlace;
    if (AudioManager::HasInstance()) AudioManager::Instance()->StopMusic();
    AudioAssistant::Instance()->PlayMusic(Constants::FIELD_MUSIC_SOUND);
    PoolManager::Instance()->Precache();

    // Asks GetFieldData for the same level again, which finds the path unchanged and doesn't parse
    // the file twice.
    LoadLevel(levelNum);
    OnFinishLoad.Raise(*this, {});
    Control()->InitInput();
    hud->ShowTaskPanel(GetCurrLevelTasks());
}

void LevelLoadController::EndMatch3Game() {
    // IsPlaying looks at the scenelet, which is switched off further down, so a second call does
    // nothing.
    if (!IsPlaying()) return;
    AppUtils::OnLocationStarted();
    // The session ends while the task handlers are still on the bus and the board still stands;
    // only then do those go, and the pools after the board.
    Session()->EndSession();
    ClearTaskLogics();
    Board()->RemoveFieldImmediately();
    Control()->DeInitInput();
    PoolManager::Instance()->ClearPools();
    Content()->ClearContent();
    Content()->canChangeTaskIcon = true;
    if (const auto hud = HUDController::Current()) hud->Close();
    match3Scenelet->SetActive(false);
    levelSequence.clear();
    CurrSequenceNum = 0;
    AudioAssistant::Instance()->StopMusic();
    if (AudioManager::HasInstance()) AudioManager::Instance()->UpdateMusicPlayers();
    gardenRests.Release();
    if (const auto heroine = Game()->Characters()->mainCharacter; heroine && heroine->CharacterAI())
        heroine->CharacterAI()->LoadAfterMatch3Actions();
}

// ---- One level

void LevelLoadController::LoadLevel(int levelNum) {
    // Also sets `currLevelBalance`, which the choice of weights below depends on.
    const Shared<FieldData> level = GetFieldData(levelNum);
    if (!level) return Game()->CurrentMatch3Getter()->QuitMatch3Level();
    Hud()->ResetToInitialState();
    Hud()->SetLevelNum(levelNum);
    Hud()->EnableButtons();
    // Weights and handlers come before PlayLevel: it passes the level to ChipSet and calls Init
    // and StartLevel on whatever handlers are registered by then.
    AnalizeMatch3LevelFruits(*level);
    SetTaskLogics();
    PlayLevel(levelNum, level);
}

void LevelLoadController::LoadCurrLevel() {
    // Without a HUD the level in memory is played as it is, with no new choice of weights or
    // handlers.
    if (HUDController::Current())
        LoadLevel(loadedLevelNum);
    else
        PlayLevel(loadedLevelNum, currFieldData);
}

void LevelLoadController::PlayLevel(int levelNum, Shared<FieldData> level) {
    loadedLevelNum = levelNum;
    // A level that came from elsewhere doesn't belong to `currPath`. With the old path kept,
    // GetFieldData would take this level for the one in that file.
    if (std::exchange(currFieldData, level) != level) currPath.clear();
    ChipSet::Fill(*level);
    Board()->CreateField(level);
    const Ref<CollectLevelLogic> logic = SessionAssistant::logic = Object().Add<CollectLevelLogic>();
    logic->Initialize(levelNum, *level);
    analytics = logic->AnalyticsCollector();
    // Two rounds, so that every handler has its logic before the first one hears of the start.
    EventManager::Call<IMatch3TaskLogicHandler>([&](auto& handler) { handler.Init(logic); });
    EventManager::Call<IMatch3TaskLogicHandler>([](auto& handler) { handler.StartLevel(); });
    Session()->StartSession();
    logic->AddBoostersOnField();
}

void LevelLoadController::ShowLevel() {
    if (const auto hud = HUDController::Current()) {
        hud->HideInventory();
        hud->OnTaskPanelClosed();
    }
}

// Who keeps losing a level gets its easier weights.
void LevelLoadController::AnalizeMatch3LevelFruits(FieldData& level) const {
    // Without a balance, or with 0 in it, the easier weights never hold.
    const int patience = currLevelBalance ? currLevelBalance->analyticCompl : 0;
    const bool isEasy = ResourceManager::GetMatch3Settings()->enableACS && patience >= 1 &&
                        Save()->SavesData()->match3Block->defaultLevelLosingStreak >= patience;
    // With chances "30,45" and a patience of 3, two losses in a row give weights[0] = 30 and three
    // give weights[1] = 45. The weight is written both ways because the same level object is
    // reused: after a win it has to fall back to 30. A single weight stays as the loader set it.
    for (Match3Level::Fruits& fruit : level.fruits)
        if (const std::vector<int> weights = Match3Level::NumbersOf(fruit.chances); weights.size() > 1)
            fruit.probability = weights[isEasy];
}

void LevelLoadController::SetTaskLogics() {
    // Each level starts with a fresh list, or the handlers of the last one would be called twice.
    ClearTaskLogics();
    const auto own = MakeShared<LevelFinishHandler>();
    taskLogics.push_back(own);
    // Parts prepare the field as they are found, before the sorting; the order by priority counts
    // only for the registration below.
    for (const auto& part : Game()->SpecialEvents()->GetParts<Match3TaskLogicEventPart>(
             [](const auto& logic) { return logic.TakesPart(); }))
        taskLogics.emplace_back(part)->PrepareField();
    if (const auto& sold = Game()->SpecialEvents()->subscriptions)
        if (const auto active = sold->Active())
            for (const auto& part : active->GetParts<Match3TaskLogicEventPart>())
                taskLogics.emplace_back(part)->PrepareField();
    SortByPrior(taskLogics);
    for (const Ref<IMatch3TaskLogicHandler>& logic : taskLogics) {
        // Sorting may have moved it, so it is recognised by its address and registered under its
        // own type, the others under the interface.
        if (logic.Get() == own.get())
            EventManager::AddHandler(own);
        else
            EventManager::AddHandler(logic);
    }
}

// The list is emptied in the same step, so calling this again removes nothing twice.
void LevelLoadController::ClearTaskLogics() { EventManager::RemoveHandlers(std::exchange(taskLogics, {})); }

void LevelLoadController::OnLevelEnd(bool result) {
    // The event carries the current row of levels, so this has to run before the type or
    // `PromoType` changes.
    Game()->RaiseEvent(LevelCompletedEventArgs(GetMatch3LevelType(), loadedLevelNum, result));
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::LevelEnd));
}

// ---- The files

// Keys of events and groups come from a server.
static bool IsOneFolder(std::string_view name) {
    // An empty name passes, which the main ladder and levels without a group rely on; "a/b" and
    // ".." don't.
    return name.find_first_of("/\\") == name.npos && name.find("..") == name.npos;
}

// Only the file in that very folder, and not one of its name elsewhere.
static Ref<engine::TextAsset> LevelFile(const std::string& path) {
    constexpr char Bundle[] = "match3_levels";
    const auto file = AssetBundlesLoader::Instance()->GetBundleAssetByName<engine::TextAsset>(Bundle, path, false);
    // The path has to match in full: "Levels/Default/12" is accepted only as
    // "match3_levels/Levels/Default/12".
    return file && file->AssetPath() == Bundle + ("/" + path) ? file : nullptr;
}

Shared<FieldData> LevelLoadController::GetFieldData(int levelNum) {
    const std::string levelId = Game()->CurrentMatch3Getter()->GetCurrentLevelID(levelNum);
    std::string path = "Levels/Match3Levels";
    // Both current values are cleared first, so after a failure there is no level rather than the
    // previous one.
    const Shared<FieldData> before = std::exchange(currFieldData, nullptr);
    currLevelBalance.reset();
    try {
        // The balance is read once and kept. If its file is missing, the next call tries again,
        // and levels load without a balance meanwhile.
        if (const auto file = levelsBalance ? nullptr : LevelFile(path)) {
            levelsBalance = LevelLoaderXML::Load<Match3Level::LevelsBalance>(file->Text());
            if (const auto ofEvents = LevelFile("Levels/EventLevels"))
                std::ranges::copy(LevelLoaderXML::Load<Match3Level::LevelsBalance>(ofEvents->Text()).groups,
                                  std::back_inserter(levelsBalance->groups));
        }
        // A copy, so changing `currLevelBalance` leaves the table as it was.
        if (const auto* entry =
                levelsBalance ? levelsBalance->GetLevelBalanceByLevelId(levelId, match3Type, PromoType) : nullptr)
            currLevelBalance = *entry;
        const std::string group = currLevelBalance ? currLevelBalance->abGroup : "";
        // Level "12" of the main ladder in group "B" gives "Levels/Default/B/12", and without a
        // group "Levels/Default/12".
        path = engine::Format("Levels/{0}/{1}{2}", PromoType.empty() ? "Default" : PromoType,
                              group.empty() ? "" : group + "/", levelId);
        // The object is handed back as it is, with the weights chosen last; only the balance was
        // looked up anew.
        if (before && path == currPath) return currFieldData = before;
        if (const auto file = IsOneFolder(PromoType) && IsOneFolder(group) ? LevelFile(path) : nullptr) {
            // Throws on a broken file before `currFieldData` and `currPath` are touched, so the
            // old path can't be paired with a new level.
            currFieldData = LevelLoaderXML::LoadLevel(file->Text());
            currFieldData->LevelId = levelId;
            currPath = path;
        } else {
            Log::Error("No such resource: " + path);
        }
    } catch (const engine::FormatError& error) {
        Log::Error(path + ": " + error.what());
    }
    return currFieldData;
}

OrderedMap<int, int> LevelLoadController::GetLevelTasks(int levelNum) {
    OrderedMap<int, int> tasks;
    const Shared<FieldData> level = GetFieldData(levelNum);
    if (!level) return tasks;
    // Goals with the same id are added up.
    for (const CollectingProgressData& goal : FieldAssistant::GetTargetsList(*level)) tasks[goal.id] += goal.need;
    // Grass counts by layers: a cell with a leaf of 3 adds 2 to the goal's own number, one with 1
    // or 0 adds nothing.
    if (tasks.contains(ChipType::Grass))
        for (const Match3Level::LineData& line : level->lines)
            for (const CellData& cell : line.cells) tasks[ChipType::Grass] += std::max(cell.leaf - 1, 0);
    return tasks;
}

int LevelLoadController::GetLevelComplexity(int levelNum) {
    // Beyond the limit nothing is read and the current level stays; otherwise this level becomes
    // the current one.
    const bool isThere = levelNum <= ResourceManager::GetGameSettings()->playableLevelsLimit && GetFieldData(levelNum);
    return isThere ? currFieldData->complexity : -1;
}

// ---- Tutorials and sequences

void LevelLoadController::LoadFUELevel(int levelNum, Action<bool> onComplete) {
    SetMatch3Type(Match3Type::FUE);
    loadedLevelNum = levelNum;
    // Kept until OnFUELevelCompeted takes it out, so it is called once at most; a second tutorial
    // before that replaces it.
    onFUELevelComplete = std::move(onComplete);
}

void LevelLoadController::SetLevelSequence(Match3Type mod, std::vector<int> sequence) {
    SetMatch3Type(mod);
    // Endless play has no list, as LoadNextLevelFromSequence draws its levels at random.
    levelSequence = mod == Match3Type::Infinity ? std::vector<int>() : std::move(sequence);
    CurrSequenceNum = 0;
}

bool LevelLoadController::LoadLevelFromSequence(int num) {
    // Numbers run from 1: of {40, 41, 42}, 3 opens level 42. Asking for 4 changes nothing, so
    // `CurrSequenceNum` stays 3 and the sequence counts as complete.
    if (num < 1 || num > CurrSequenceLength() || !IsSequenceModeSequence()) return false;
    CurrSequenceNum = num;
    loadedLevelNum = levelSequence[size_t(num - 1)];
    Windows()->GetWindow("Match3LevelDialog")->Open({}, {WindowType::Sequnce});
    return true;
}

bool LevelLoadController::LoadLevelFromSequenceTournament(int levelNum) {
    // Leaves `CurrSequenceNum` alone, since there is no list to count along.
    if (match3Type != Match3Type::Infinity) return false;
    loadedLevelNum = levelNum;
    Windows()->GetWindow("Match3LevelDialog")->OpenInQueue({}, {WindowType::TournamentSequence});
    return true;
}

bool LevelLoadController::LoadNextLevelFromSequence() {
    return match3Type == Match3Type::Infinity ? LoadLevelFromSequenceTournament(Game()->GetRandomM3Level())
                                              : LoadLevelFromSequence(CurrSequenceNum + 1);
}

} // namespace Match3Engine
