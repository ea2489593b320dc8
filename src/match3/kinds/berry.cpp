/*
 * Crushes a fruit once, whether by match, blast or clearing: it frees the slot, tells the
 * listeners, and then goes at once if the report was taken, or after its clip.
 */
#include "match3/kinds/berry.h"

#include "match3/session/session_assistant.h"

namespace Match3Engine {

bool Berry::TryCrush() {
    if (std::exchange(destroing, true)) return false;
    matching = true;
    ParentRemove();
    IMatch3ColorChipHandler::Announce(*this);
    const bool taken = Report(id);
    // Silent only while it melts into a power-up and the report wasn't taken.
    if (taken || !collapseToPowerup) PlaySound(Sound::Crush, 0, Session()->CascadePitch());
    if (taken) {
        DestroyChip();
        return true;
    }
    if (!collapseToPowerup) PlayCrushEffect();
    const char* const clip = collapseToPowerup ? Constants::CHIP_FADEOUT_ANIM : Constants::CHIP_DESTROY_ANIM;
    PlayAnimation(clip);
    DestroyChipAfter(GetAnimationLength(clip));
    return true;
}

} // namespace Match3Engine
