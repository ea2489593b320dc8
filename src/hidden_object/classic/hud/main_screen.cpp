/*
 * Shows coin and star counts as text and picks which energy bar is seen. A change of the purse
 * leads to UpdateValues, as do the start and a regained focus. From there each count goes through
 * ChangeValue to the view, which shortens and writes it. Two small views follow, one that finds
 * its figure and one that loads a picture by path.
 */
#include "hidden_object/classic/hud/main_screen.h"

#include "data/older_game/data_hanler.h"
#include "engine/animation/figure.h"
#include "engine/assets/asset_store.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

void MainScreenHOView::Describe(ClassInfo<MainScreenHOView>& c) {
    FIELDS(c, _coinLabel, _starLabel, _energyBar, _pinkEnergyBar, _starsPanel);
}

void MainScreenHOView::EnableEnergyBar(bool isPinkEnergy) const {
    if (_eventMode == HiddenObjectEventMode::Tamagochi) return;
    // The pink bar takes the place of both the ordinary bar and the stars, so those two go off
    // when it comes on.
    const std::pair<Ref<SceneObject>, bool> parts[] = {
        {_pinkEnergyBar, isPinkEnergy}, {_energyBar, !isPinkEnergy}, {_starsPanel, !isPinkEnergy}};
    for (const auto& [part, shown] : parts)
        if (part) part->SetActive(shown);
}

std::string MainScreenHOView::FormatString(int count) {
    // The division cuts and does not round: 1999999 gives 1 M and 999999 gives 999 K, while 99999
    // still goes to AmountText.
    if (count > 999999) return engine::Format("{0} M", count / 1000000);
    return count >= 100000 ? engine::Format("{0} K", count / 1000) : engine::AmountText(count);
}

void MainScreenHOView::UpdateCoins(int count) const {
    if (_eventMode != HiddenObjectEventMode::Tamagochi) _coinLabel->SetText(FormatString(count));
}
void MainScreenHOView::UpdateStarCount(int count) const { _starLabel->SetText(FormatString(count)); }

void MainScreenHO::Describe(ClassInfo<MainScreenHO>& c) {
    c.Base<HiddenObjectKinetor>();
    c.Field("view", &MainScreenHO::_view);
}

void MainScreenHO::OnCreated() {
    // The mode comes first because the view's methods test it.
    _view.Initialize(HiddenObjectEventMode::Default);
    _view.EnableEnergyBar(DataHanler::Data().hoTempData.eventMode == HiddenObjectEventMode::Speed);
    GameValues::ChangeValues.Add(this, &MainScreenHO::UpdateValues);
}

void MainScreenHO::UpdateValues() {
    // With no level at all the counters are still filled.
    if (level && level->gameData.eventMode == HiddenObjectEventMode::Tamagochi) return;
    for (const GameValueType type : {GameValueType::coins, GameValueType::stars})
        ChangeValue(type, GameValues::GetValueCount(type));
}

void MainScreenHO::ChangeValue(GameValueType type, int currentValue) const {
    if (type == GameValueType::stars) _view.UpdateStarCount(currentValue);
    if (type == GameValueType::coins) _view.UpdateCoins(currentValue);
}

// ---- Small views

void DravekHOAnimation::Describe(ClassInfo<DravekHOAnimation>& c) {
    c.Base<Component>();
    FIELDS(c, _skeleton, _startAnimation, _nextAnimation, _medalSuffixAnimation);
}
void DravekHOAnimation::OnEnabled() {
    // A figure that is already set is kept; otherwise it is sought on the same object.
    if (!_skeleton) _skeleton = Get<engine::Figure>();
    if (!_skeleton) Log::Error("DravekHOAnimation: there is no skeleton graphic");
}

void ResourceImageLoader::Describe(ClassInfo<ResourceImageLoader>& c) {
    c.Base<Component>();
    FIELDS(c, _rawImage, _image, ImagePath);
}
void ResourceImageLoader::OnCreated() {
    if (ImagePath.empty()) return;
    using engine::AssetStore;
    // Either target may be absent, and each is tested by itself.
    if (_rawImage && !_rawImage->GetTexture())
        _rawImage->SetTexture(AssetStore::GetBuiltIn<engine::Texture>(ImagePath));
    if (_image && !_image->GetSprite()) _image->SetSprite(AssetStore::GetBuiltIn<engine::Sprite>(ImagePath));
}
