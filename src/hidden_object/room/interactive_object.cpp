/*
 * Builds doors, lids and drawers from two sets of three pictures, one shut and one open, and shows
 * one set at a time. A tap flips the state through Interactive, which switches both sets, then
 * plays a sound and a short bounce on the picture now shown. The cat keeps no state and only
 * replays its sound and clips.
 */
#include "hidden_object/room/interactive_object.h"

#include "core/audio/audio_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/physics/collider.h"
#include "hidden_object/room/item_factory.h"

Ref<InteractiveObjectMB> InteractiveObjectMB::CreateInteractiveObject(const InteractiveObjectConfigNoSprite& config,
                                                                      const Ref<engine::Atlas>& atlas,
                                                                      SceneObject& parent) {
    const Ref<SceneObject> root = SceneObject::Create("InteractiveObject", &parent);
    const auto part = [&](const char* name, const ImageConfigNoSprite& image, const char* tag = "",
                          bool tapped = false) {
        const Ref<SceneObject> object = AddRoomPicture(name, image, atlas, *root);
        object->tag = tag;
        // A picture without a sprite gets no collider and so can't be tapped.
        if (!tapped || image.spriteName.empty()) return object;
        if (config.objectCollider == InteractiveObjectCollider::Box)
            object->Add<engine::BoxCollider2D>();
        else
            object->Add<engine::PolygonCollider2D>();
        return object;
    };
    const Ref<InteractiveObjectMB> made = root->Add<InteractiveObjectMB>();
    // The tappable picture has to stay first in both sets, as Click bounces the front one.
    made->closedParts = {part("Closed_item", config.closedImage, TAG, true),
                         part("Closed_shadow", config.closedImageShadow),
                         part("Closed_overlay", config.overlayClosedImage, LOCK_TAG)};
    // Where closing isn't available the open picture gets no collider, so the object stays open
    // once tapped.
    made->openedParts = {part("Opened_item", config.openImage, TAG, config.closingIsAvailable),
                         part("Opened_shadow", config.openedShadowImage),
                         part("Opened_overlay", config.openedOverlayImage, LOCK_TAG)};
    made->Interactive(false);
    return made;
}

void InteractiveObjectMB::Click() {
    const bool open = state == State::closed;
    Interactive(open);
    if (AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound(open ? "drawer_open" : "drawer_shut", 1);
    const Ref<SceneObject> shown = (open ? openedParts : closedParts).front();
    // Ends a bounce still running, so that quick taps don't start the next one from a distorted
    // scale.
    engine::Tween::Complete(shown);
    engine::Tween::PunchScale(shown, {0.025f, 0.025f}, 0.25f, 8, 0);
}

void InteractiveObjectMB::Interactive(bool open) {
    state = open ? State::open : State::closed;
    for (const Ref<SceneObject>& part : closedParts) part->SetActive(!open);
    for (const Ref<SceneObject>& part : openedParts) part->SetActive(open);
}

void PurringCat::Click() {
    if (AudioManager::HasInstance()) AudioManager::Instance()->PlayUISound("cat_purr", 1);
    // Only direct children are looked at; their clips start again from the beginning.
    for (SceneObject* part : Object().Children())
        if (const auto player = part->Get<engine::ClipPlayer>()) player->SetTime(0);
}
