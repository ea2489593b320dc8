/*
 * Keeps a building's steps and looks, and makes its view follow. ReadXml sorts skins into the
 * default, the progress steps and the looks, with one index over them all. What `currentSkin`
 * names depends on `currentState`, so methods set state and skin first and refresh the view
 * afterwards. A timed build goes through Building and WaitingForButton to Built or Customizeable;
 * buying looks or opening their window needs a customizable building.
 */
#include "location/buildings/building.h"

#include "core/game/game_controller.h"
#include "engine/formats/xml.h"
#include "location/camera/camera_controller.h"
#include "location/construction/payments.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "story/quests/quest.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

using Skins = OrderedMap<std::string, Shared<BuildingSkinOption>>;

static Shared<BuildingSkinOption> SkinAmong(const Skins& skins, const std::string& name) {
    const auto found = skins.find(name);
    return found == skins.end() ? nullptr : found->second;
}

static Shared<BuildingSkinOption> ReadSkin(const engine::XmlElement& skin) {
    const auto option = MakeShared<BuildingSkinOption>();
    option->name = skin.Get("name");
    option->index = skin.Int("index");
    option->gameworldSprite = skin.Get("shows");
    option->extras = skin.Get("with");
    option->word = skin.Get("word");
    option->change = skin.Get("change");
    option->uiSprite = skin.Get("uisprite");
    option->source = skin.Get("source");
    option->price = skin.Int("price");
    option->notPurchasable = skin.Bool("notpurchasable");
    option->buildTime = skin.Int("buildTime");
    option->skipPrice = skin.Int("skipPrice");
    option->starsReward = skin.Int("starsReward");
    return option;
}

void Building::ReadXml(const engine::XmlElement& element) {
    skinProgress.clear();
    skinOptions.clear();
    skinsMapper.clear();
    for (const engine::XmlElement& skin : element.Children("skin")) {
        const Shared<BuildingSkinOption> option = ReadSkin(skin);
        option->buildingId = buildingName;
        const std::string_view type = skin.Get("type");
        // Whatever is neither default nor progress counts as a look.
        Skins* kind = type == "default" ? nullptr : type == "progress" ? &skinProgress : &skinOptions;
        const auto fail = [&](const std::string& why) {
            Log::Error("Skin " + option->name + " of " + buildingName + ", " + skin.Where() + ": " + why);
        };
        // Indexes are unique across the three kinds, names only within the steps or within the
        // looks. So a look may share its name with a step, but a second skin with index 4 is
        // logged and left out.
        if (skinsMapper.contains(option->index) || (kind && kind->contains(option->name)))
            fail("its name or index stands twice");
        else if (kind == &skinOptions && (option->index < 0 || option->index > 31))
            fail("the index of a look must lie between 0 and 31");
        else
            skinsMapper[option->index] = (kind ? (*kind)[option->name] : defaultSkin) = option;
    }
    if (!defaultSkin) Log::Error("Building " + buildingName + " has no default skin");
    UpdateSceneletCurrentSkin(BuildingTransitionType::None);
}

Shared<BuildingSkinOption> Building::FindSkin(const std::string& name) const {
    // The same name may stand for a step and a look, so the state decides which is tried first;
    // the default comes last. Null if nothing has the name.
    for (const Skins* kind : {IsCustomizable() ? &skinOptions : &skinProgress, &skinOptions, &skinProgress})
        if (const auto skin = SkinAmong(*kind, name)) return skin;
    return defaultSkin && defaultSkin->name == name ? defaultSkin : nullptr;
}

// ---- Its view

void Building::SetScenelet(const Ref<BuildingScenelet>& view) {
    buildingView = view;
    // Both links are set before listeners hear of it, so they can use the view at once.
    view->building = this;
    UpdateExecutableBuildings();
    OnBuildingLinked.RaiseOnce();
}

void Building::UpdateSceneletCurrentSkin(BuildingTransitionType transition) {
    if (!buildingView) return;
    // A look that takes no time stands as soon as it is paid; only its stars wait to be picked up.
    const std::string paid = IsWaitForGetReward() ? executableBuilds.front() : "";
    // Here the first skin in the queue is shown in place of the current one.
    if (!paid.empty() && !IsTimedBuildingSkin(paid)) return UpdateSceneletSkin(paid, transition);
    if (const auto skin = GetCurrentBuildingSkin()) UpdateSceneletSkin(skin->name, transition);
}

void Building::UpdateSceneletSkin(const std::string& name, BuildingTransitionType transition) {
    if (buildingView && !name.empty()) buildingView->UpdateSkin(name, transition, prevSkin);
}

void Building::SetGlowingEnabled(bool on) {
    if (buildingView) buildingView->SetGlowingEnabled(on);
}

// ---- Steps

Shared<BuildingSkinOption> Building::GetCurrentBuildingSkin() const {
    // A missing name is logged but doesn't end the search, which goes on and falls back to the
    // default.
    if (IsBuilt() && currentSkin.empty())
        Log::Error(std::string("GetCurrentBuildingSkin NullReference ") +
                   (IsCustomizable() ? "Customizeable " : "Built ") + buildingName);
    Shared<BuildingSkinOption> skin;
    // Steps are tried first, then looks while it is in building or customizable. If neither has
    // the name the default is given, which is null when none was read.
    if (!IsDefaultState() && !IsCustomizable()) skin = SkinAmong(skinProgress, currentSkin);
    if (!skin && (InBuilding() || IsCustomizable())) skin = SkinAmong(skinOptions, currentSkin);
    return skin ? skin : defaultSkin;
}

// A built house with looks counts as standing once its skin shows the same sprite as the first
// look: if that look shows "house", a step that shows "roof" doesn't count yet.
bool Building::Stands() const {
    if (currentState != State::Built || skinOptions.empty()) return IsCustomizable();
    const auto shown = FindSkin(currentSkin);
    return shown && shown->gameworldSprite == GetDefaultCustomizeSkin()->gameworldSprite;
}

void Building::SetInitialSkin(int saveIndex) {
    const auto found = skinsMapper.find(saveIndex);
    // An index that no skin has leaves the building as it was.
    if (found != skinsMapper.end()) SetInitialSkin(found->second->name);
}

void Building::StepProgress(const std::string& name) {
    if (!skinProgress.contains(name) || IsCustomizable()) return; // what the player has dressed stays as it is
    // OpenForWonLook judges by the current skin and may replace it with a look, so the step is set
    // before it and the view is refreshed once, after it.
    Build();
    SetInitialSkin(name);
    OpenForWonLook();
    UpdateSceneletCurrentSkin(BuildingTransitionType::Progress);
}

void Building::ChangeProgressSkin(const std::string& name, BuildingTransitionType transition) {
    if (!skinProgress.contains(name)) return;
    SetInitialSkin(name);
    UpdateSceneletCurrentSkin(transition);
}

void Building::ChangeCustomizeSkin(const std::string& name, BuildingTransitionType transition) {
    if (!skinOptions.contains(name)) return;
    SetInitialSkin(name);
    UpdateSceneletCurrentSkin(transition);
}

void Building::SetDefault(BuildingTransitionType transition) {
    // The state goes first, as the view's skin is chosen by it. A default skin must have been read
    // by now.
    currentState = State::Default;
    SetInitialSkin(defaultSkin->name);
    UpdateSceneletCurrentSkin(transition);
}

// ---- A quest that takes time

void Building::StartTimedBuild(const Shared<Quest>& quest) {
    // The quest is kept so that a tap can complete it once the time is up.
    parent = quest;
    currentState = State::Building;
    if (buildingView) buildingView->OnStateChanged();
}

void Building::BuildTimerTimeout(bool) {
    currentState = State::WaitingForButton;
    UpdateSceneletCurrentSkin(BuildingTransitionType::Progress);
    if (buildingView) buildingView->AimCamera(CommandPriority::Default, {});
}

void Building::OnBuildingClick() {
    // In other states a tap does nothing here, so the quest can't be completed early this way.
    if (const Shared<Quest> quest = Parent(); quest && currentState == State::WaitingForButton) quest->Complete(true);
}

void Building::FinishTimedBuild() {
    // The skin decides: the name of a look leaves the building open to change, that of a step
    // leaves it Built.
    currentState = skinOptions.contains(currentSkin) ? State::Customizeable : State::Built;
}

// ---- Looks

Shared<BuildingSkinOption> Building::GetDefaultCustomizeSkin() const {
    return skinOptions.empty() ? nullptr : skinOptions.begin()->second;
}

Shared<BuildingSkinOption> Building::GetBuildingSkinOptionById(const std::string& id) const {
    return SkinAmong(skinOptions, id);
}

int Building::GetCurrentOrInProcessBuildingSkinIndex() const {
    // The last skin in the queue counts, or the current one if the queue is empty. That name must
    // belong to a look, as the result is used without a null check.
    return GetBuildingSkinOptionById(executableBuilds.empty() ? currentSkin : executableBuilds.back())->index;
}

void Building::OpenCustomizationWindow() {
    if (!IsCustomizable()) return;
    Game()->FUE()->SaveFueAsViewed(FUEId::RENOVATION, true); // who knows how needs no lesson
    Windows()->HUDManager->OpenCustomizeBuildingWindow(this, {}, false, {}, {}, {{}, "self"});
}

bool Building::UnlockCustomiazation(const Shared<BuildingSkinOption>& option) {
    // Takes the coins and no more: the look is neither marked as bought nor put on here. A price
    // of 0 still goes through TakeCoins but isn't tracked.
    if (!IsCustomizable() || !Payments::TakeCoins(option->price)) return false;
    if (option->price != 0) Payments::TrackCoinsSpend("Renovation", 0, option->price, option->index, saveId);
    return true;
}

bool Building::TryUpdateCustomization(const Shared<BuildingSkinOption>& option) {
    if (!IsCustomizable() || !option->purchased) return false;
    ChangeCustomizeSkin(option->name, BuildingTransitionType::None);
    Save()->SaveAll(false);
    return true;
}

bool Building::TryUpdateCustomization(const std::string& skinId) {
    if (const auto option = GetBuildingSkinOptionById(skinId)) return TryUpdateCustomization(option);
    // An empty id is a plain no; an unknown one is logged.
    if (!skinId.empty()) Log::Error("there is no skin with this id in skin options");
    return false;
}

void Building::GetFreeCustomization(const Shared<BuildingSkinOption>& option) {
    if (!IsCustomizable() || !option) return;
    // The mark and the change both come before the save, which would otherwise miss them.
    option->purchased = true;
    ChangeCustomizeSkin(option->name, BuildingTransitionType::FreeCustomization);
    Save()->SaveAll(false);
}

void Building::MakeSkinOptionPurchaised(const Shared<BuildingSkinOption>& option) {
    if (option) option->purchased = true;
}

void Building::OpenForWonLook() {
    const auto won = std::ranges::find_if(skinOptions, [](const auto& look) { return look.second->purchased; });
    if (IsCustomizable() || won == skinOptions.end() || !Stands()) return;
    // `won` has to be found before this mark, or the search would stop at the default look, which
    // is first in the map. The mark lets TryUpdateCustomization accept that look later.
    MakeSkinOptionPurchaised(GetDefaultCustomizeSkin());
    MakeCustomizeable();
    // The view isn't refreshed here; StepProgress does that after the call.
    SetInitialSkin(won->first);
}

void Building::MakeSkinProgressPurchaised(const std::string& name) {
    // A name that no step has gives null, which is ignored.
    MakeSkinOptionPurchaised(SkinAmong(skinProgress, name));
}
