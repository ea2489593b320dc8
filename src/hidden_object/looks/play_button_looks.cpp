/*
 * Dresses the play button from two flags, for the royal rush and for the rabbit. The updater hands
 * its parts a callback to the event pictures, and Dress calls it when a flag is set. Missing
 * pictures cost the button its event look, not its function.
 */
#include "hidden_object/looks/play_button_looks.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "events/special_events/special_events_controller.h"

void PlayButtonHOEventResources::Describe(ClassInfo<PlayButtonHOEventResources>& c) {
    c.Base<Asset>();
    FIELDS(c, royalRushPlayButton, royalRushCrown, toyShopRabbit);
}

void PlayButtonHOSkinSwitchUpdater::Describe(ClassInfo<PlayButtonHOSkinSwitchUpdater>& c) {
    c.Base<SkinSwitchUpdater>();
    FIELDS(c, playButtonViewResources);
}

void PlayButtonHOSkinSwitchUpdater::OnCreated() {
    SkinSwitchUpdater::OnCreated();
    // The callback must be bound before a part dresses for an event, since Dress calls it
    // unchecked. Parts of other kinds are skipped by the cast.
    for (const Ref<SkinSwitchPart>& part : prioritySkinParts)
        if (const auto its = part.As<PlayButtonHOSkinSwitchPart>())
            its->OnGetViewResources = {this, &PlayButtonHOSkinSwitchUpdater::GetPlayButtonViewResources};
}

void PlayButtonHOSkinSwitchPart::Describe(ClassInfo<PlayButtonHOSkinSwitchPart>& c) {
    c.Base<SkinSwitchPart>();
    FIELDS(c, mainButtonSkin, royalRushAdditionalView, toyShopAdditionalView, defaultMainSprite, hardModeMainSprite);
}

void PlayButtonHOSkinSwitchPart::Dress(bool asRoyalRush, bool withRabbit) {
    const Ref<PlayButtonHOEventResources> resources =
        asRoyalRush || withRabbit ? OnGetViewResources() : Ref<PlayButtonHOEventResources>();
    // A hidden view keeps its old sprite; a shown one without resources gets null rather than a
    // picture from earlier.
    const auto show = [&](const Ref<engine::Image>& view, bool shown, auto picture) {
        if (!view) return;
        view->Object().SetActive(shown);
        if (shown) view->SetSprite(resources ? std::invoke(picture, *resources) : nullptr);
    };
    using Resources = PlayButtonHOEventResources;
    // The rabbit displaces the crown: with both flags set, the button is the rush's, the crown is
    // off and the rabbit is on.
    show(royalRushAdditionalView, asRoyalRush && !withRabbit, &Resources::RoyalRushAdditionalSprite);
    show(toyShopAdditionalView, withRabbit, &Resources::ToyShopAdditionalSprite);
    // One can play while its picture isn't there.
    const Ref<engine::Sprite>& usual = LevelSkinPart::IsHard() ? hardModeMainSprite : defaultMainSprite;
    const bool hasOwn = asRoyalRush && resources && resources->RoyalRushPlayButtonSprite();
    mainButtonSkin->SetSprite(hasOwn ? resources->RoyalRushPlayButtonSprite() : usual);
}

// False as well when there is no events controller or no such event.
bool PlayButtonHOSkinSwitchPart::IsToyShop() {
    const auto& events = Game()->SpecialEvents();
    const auto clinic = events ? events->GetSpecialItemById(GameConstants::ID_EVENT_TOY_SHOP) : nullptr;
    return clinic && clinic->Phase() == EventPhase::Counts;
}
