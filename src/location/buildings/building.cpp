#include "location/buildings/building.h"

#include "engine/formats/xml.h"
#include "location/buildings/building_scenelet.h"

void Building::ReadXml(const engine::XmlElement& element) {
    for (const engine::XmlElement& skin : element.Children("skin")) {
        const auto option = MakeShared<BuildingSkinOption>();
        option->buildingId = buildingName;
        option->name = skin.Get("name");
        option->index = skin.Int("index");
        option->price = skin.Int("price");
        option->starsReward = skin.Int("starsReward");
        skinsMapper[option->index] = option;
        const std::string_view type = skin.Get("type");
        if (type == "default")
            defaultSkin = option;
        else
            (type == "progress" ? skinProgress : skinOptions)[option->name] = option;
    }
}

Shared<BuildingSkinOption> Building::GetCurrentBuildingSkin() const {
    const auto find = [this](const auto& skins) {
        const auto found = skins.find(currentSkin);
        return found == skins.end() ? Shared<BuildingSkinOption>() : found->second;
    };
    Shared<BuildingSkinOption> skin;
    if (currentState != State::Default && currentState != State::Customizeable) skin = find(skinProgress);
    if (!skin && currentState != State::Default && currentState != State::Built) skin = find(skinOptions);
    return skin ? skin : defaultSkin;
}

void Building::SetInitialSkin(int saveIndex) {
    const auto found = skinsMapper.find(saveIndex);
    if (found != skinsMapper.end()) SetInitialSkin(found->second->name);
}

void Building::SetInitialSkin(const std::string& skinName) { prevSkin = std::exchange(currentSkin, skinName); }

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

Shared<BuildingSkinOption> Building::GetDefaultCustomizeSkin() const {
    return skinOptions.empty() ? nullptr : skinOptions.begin()->second;
}

void Building::UpdateSceneletCurrentSkin(BuildingTransitionType transition) {
    const Shared<BuildingSkinOption> skin = GetCurrentBuildingSkin();
    if (buildingView && skin) buildingView->UpdateSkin(skin->name, transition, prevSkin);
}

void Building::AddExecutableBuild(const std::string& skinName) {
    if (std::find(executableBuilds.begin(), executableBuilds.end(), skinName) == executableBuilds.end())
        executableBuilds.push_back(skinName);
}
