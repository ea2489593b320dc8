/*
 * Registers the components of reward flights, their screen effects and some tweens with the class
 * registry, each under a string equal to its C++ name. Nothing is registered until
 * AddFlightClasses is called, as the file has no static objects that would do it at start-up. Each
 * class is a template argument, so the header that declares it has to be included here.
 */
#include "economy/economy_classes.h"
#include "economy/flights/flight_elements.h"
#include "economy/flights/fly_effect_presenter.h"
#include "economy/flights/fly_to_target_curve_anim.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/flights/screen_effect_settings.h"
#include "economy/streams/flying_elements.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/tweens/small_tweens.h"
#include "economy/tweens/special_tween_manager.h"
#include "economy/tweens/tween_animation_set.h"

// The string and the type are tied together only by the line they share. Renaming a class in C++
// leaves its string as it was, so a lookup by the old name still finds it.
void AddFlightClasses() {
    Classes::Add<FlyEffectView>("FlyEffectView");
    Classes::Add<FlyToTargetCurveAnim>("FlyToTargetCurveAnim");
    Classes::Add<MainScreenEffects>("MainScreenEffects");
    Classes::Add<RewardAnimController>("RewardAnimController");
    Classes::Add<RewardAnimSettings>("RewardAnimSettings");
    Classes::Add<ScreenEffectSO>("ScreenEffectSO");
    Classes::Add<SpecialTweenManager>("SpecialTweenManager");
    Classes::Add<TextRandomDrop>("TextRandomDrop");
    Classes::Add<TweenBouncer>("TweenBouncer");
    Classes::Add<TweenHelper>("TweenHelper");
    // UIBaseFlightElement and UICounterFlightElement are absent because they are abstract: the
    // first leaves Send open and the second leaves Fly open, so neither can be created by name.
    Classes::Add<UIFlightElement>("UIFlightElement");
    Classes::Add<UIFlightElementAlpacaToy>("UIFlightElementAlpacaToy");
    Classes::Add<UIFlightElementAnimator>("UIFlightElementAnimator");
    Classes::Add<UIFlightElementBankEnergyPink>("UIFlightElementBankEnergyPink");
    Classes::Add<UIFlightElementBankUnlimEnergy>("UIFlightElementBankUnlimEnergy");
    Classes::Add<UIFlightElementBankUnlimEnergyPink>("UIFlightElementBankUnlimEnergyPink");
    Classes::Add<UIFlightElementCoinVorudUruzadeEvent>("UIFlightElementCoinVorudUruzadeEvent");
    Classes::Add<UIFlightElementHOHUD>("UIFlightElementHOHUD");
    Classes::Add<UIFlightElementJournalBooster>("UIFlightElementJournalBooster");
    Classes::Add<UIFlightElementRewardCoin>("UIFlightElementRewardCoin");
    Classes::Add<UIFlightElementRewardEnergy>("UIFlightElementRewardEnergy");
    Classes::Add<UIFlightElementRewardKey>("UIFlightElementRewardKey");
    Classes::Add<UIFlightElementRewardLimitEnergy>("UIFlightElementRewardLimitEnergy");
    Classes::Add<UIFlightElementRewardStar>("UIFlightElementRewardStar");
    Classes::Add<UIFlightElementTournament>("UIFlightElementTournament");
    Classes::Add<UIFlightElementVorudUruzadeEvent>("UIFlightElementVorudUruzadeEvent");
    Classes::Add<UIFlyTextElement>("UIFlyTextElement");
    Classes::Add<UIFlyingElementsAnimation>("UIFlyingElementsAnimation");
}
