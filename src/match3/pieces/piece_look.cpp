/*
 * Keeps the sprites of a piece in step with its layers and colour. Show walks down the objects of
 * the piece, and where it finds a PieceLook it switches that object on or off and picks its
 * sprite. PatchBorder needs no such call: it checks for changes on the board by itself and redraws
 * the edge of its patch.
 */
#include "match3/pieces/piece_look.h"

#include "engine/text/format.h"
#include "match3/board/slot.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

void PieceLook::Describe(ClassInfo<PieceLook>& c) {
    c.Base<Component>();
    FIELDS(c, pictures, most, from, until);
}

void PieceLook::Show(const Piece& piece) { Show(piece, piece.WantedColor() >= 0 ? piece.WantedColor() : piece.id); }

void PieceLook::Show(const Piece& piece, int color) {
    if (!PoolManager::unseen) ShowBelow(piece.Object(), piece.Layers(), color);
}

void PieceLook::ShowBelow(SceneObject& object, int layers, int color) {
    // A child with a Piece of its own is left out, as these layers aren't its own.
    for (SceneObject* child : object.Children())
        if (child->IsPresent() && !child->Get<Piece>()) ShowBelow(*child, layers, color);
    const Ref<PieceLook> look = object.Get<PieceLook>();
    if (!look) return;
    object.SetActive(layers >= look->from && layers <= look->until);
    if (look->pictures.empty() || !object.IsActiveSelf()) return;
    const Ref<engine::SpriteRenderer> renderer = object.Get<engine::SpriteRenderer>();
    // Kept before the first swap, even when null, or the way back to no layers would find a
    // numbered picture. With most at 3, five layers of colour 2 turn Lifebuoy{1}_{0} into
    // Lifebuoy2_3.
    if (!look->plain) look->plain = renderer->Sprite();
    if (layers < 1 && *look->plain)
        renderer->SetSprite(*look->plain);
    else
        renderer->SetSprite(
            engine::FindAsset<engine::Sprite>(engine::Format(look->pictures, std::min(layers, look->most), color)));
}

void PatchBorder::Describe(ClassInfo<PatchBorder>& c) {
    c.Base<BorderedTile>();
    FIELDS(c, joins, isPath);
}

bool PatchBorder::Belongs(const Slot& slot) const {
    return std::ranges::any_of(joins, [&](const std::string& kind) {
        return slot.Holds(kind) || slot.GetAbility(kind) || slot.GetSubstrate(kind) ||
               (slot.GetChip() && slot.GetChip()->GetAbility(kind));
    });
}

void PatchBorder::OnLateFrame() {
    if (PoolManager::unseen) return SetEnabled(false);
    // The exchange returns the count seen last time, so equal values mean that nothing has changed
    // since.
    if (std::exchange(prevChangesId, Session()->changes) == Session()->changes) return;
    if (const Ref<Slot> slot = GetInParents<Piece>()->GetSlot())
        DetectBorders(*slot, [this](Slot& near) { return Belongs(near); });
}

} // namespace Match3Engine
