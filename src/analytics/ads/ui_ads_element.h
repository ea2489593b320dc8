#pragma once
#include "analytics/ads/ad_unit.h"
#include "prelude.h"
#include "shop/bank/bank_parameters.h"

class UIUpdater;
class RewardedVideoDialog;
namespace engine {
class Animator;
class Button;
class Image;
class Sprite;
class Text;
} // namespace engine

// Offers one place's ad over the garden, or counts down to it. It hides while there is none.
class UIAdsElement : public Component {
public:
    static void Describe(ClassInfo<UIAdsElement>& c);
    void UpdateElement();
    void OnAdsButtonClick();
    void UpdateUiAdsElement(); // the window that it opened wants to know anew
    bool IsAdAvailable() const;
    bool CanShow() const { return _isVisible; }
    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool value);

    void EnableButton();
    void DisableButton();
    void PlayNotifyAnimation();
    void StopNotifyAnimation();

    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Hide();
    void Tick();
    void ShowAmount(const IAdUnit& unit);
    Ref<RewardedVideoDialog> Dialog() const;

    AdLocation _location = AdLocation::GameUI;
    std::string _localizationKey = "Board.ReadACard";
    Ref<engine::Text> _textElement, _coinsAmountTextSetter;
    Ref<UIUpdater> _updater;
    Ref<engine::Button> _button;
    Ref<engine::Image> _image;
    Ref<engine::Sprite> _activeSprite, _disabledSprite;
    Ref<engine::Animator> _notificationAnim;
    bool _isAvailable = false, tracked = false, _isVisible = true;
};

// The same on a page of the journal, as a card of its own.
class UIJournalAdsElement : public Component {
public:
    struct Data {
        Ref<IAdUnit> adUnit;
        SourceParameters sourceParameters;
        Action<> onStartWatchAd;
    };
    static void Describe(ClassInfo<UIJournalAdsElement>& c);
    void SetOrigin(Data value);
    void UpdateText();
    void UpdateReward();
    void OnPlayButtonClick();
    const Ref<SceneObject>& Root() const { return root; }

private:
    Ref<SceneObject> root, rewardRoot;
    Ref<engine::Text> titleText, descriptionText;
    Data origin;
};
