/*
 * Holds what the pieces of the board have in common: clips, sounds, effects and their hand-over to
 * the goals. OnCreated looks up the helpers once, and the methods below test a helper for null
 * before they use it. Playing runs through PlayAnimation, whose answer tells PlayThenIdle and
 * PlayToEnd whether there is a clip to wait for. Report packs the piece with ItemFor and passes it
 * to the level logic.
 */
#include "match3/kinds/piece.h"

#include "match3/board/slot.h"
#include "match3/kinds/mechanics.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"

namespace Match3Engine {

void Piece::Describe(ClassInfo<Piece>& c) {
    c.Base<Component>();
    FIELDS(c, id);
}

void Piece::OnCreated() {
    artRoot = Get<ArtRootVerticalGroup>();
    animation = Get<ChipAnimationController>();
    audioFXData = Get<TileAudioFXData>();
}

const std::string& Piece::GetMechSettingsName() const { return mechanic ? mechanic->Name() : Object().Name(); }

// Only a piece that implements IPower has layers here; for others the cast gives null, which makes
// 0.
int Piece::Layers() const {
    const auto* layered = dynamic_cast<const IPower*>(this);
    return layered ? layered->Power() : 0;
}

int Piece::X() const { return GetSlot() ? GetSlot()->x : -1; }
int Piece::Y() const { return GetSlot() ? GetSlot()->y : -1; }

// ---- Its looks

bool Piece::PlayAnimation(std::string_view name, bool queued) {
    if (!HasAnimation(name)) return false;
    if (queued) {
        animation->Queue(name);
        return true;
    }
    // What was half there must not stay so under a clip that leaves opacity alone.
    if (IsAnimationPlaying(Constants::CHIP_APPEAR_ANIM) || IsAnimationPlaying(Constants::CHIP_FADEIN_ANIM))
        animation->Finish();
    animation->Stop();
    animation->Play(name);
    animation->SetTime(0);
    return true;
}

// The result goes in as `queued`: with the clip, idle lines up behind it; without it, idle starts
// at once.
void Piece::PlayThenIdle(std::string_view name) { PlayIdleAnimation(PlayAnimation(name)); }

// Owns its name, so the routine doesn't hang on the caller's text. Without the clip it ends with
// no wait.
Routine Piece::PlayToEnd(std::string name) {
    if (PlayAnimation(name)) co_await Seconds(GetAnimationLength(name));
}

void Piece::StopAnimation() {
    if (animation) animation->Finish();
}

void Piece::StopAnimAndReset() {
    // A piece that is just appearing goes to the end of its clip, because the start would leave it
    // half there; other clips go back to their first moment.
    if (IsAnimationPlaying(Constants::CHIP_APPEAR_ANIM) || IsAnimationPlaying(Constants::CHIP_FADEIN_ANIM))
        animation->Finish();
    else if (IsAnimationPlaying())
        animation->Rewind();
}

std::string Piece::SoundName(Sound sound) const {
    if (!audioFXData) return {};
    const TileAudioFXData& names = *audioFXData;
    switch (sound) {
    case Sound::Appear:
        return names.AppearClipName();
    case Sound::Click:
        return names.ClickClipName();
    case Sound::Match:
        return names.MatchClipName();
    case Sound::Move:
        return names.MoveClipName();
    case Sound::Crush:
        return names.CrushClipName();
    case Sound::Collect:
        return names.CollectClipName();
    }
    return {};
}

void Piece::PlaySound(Sound sound, float delay, float semitones) const {
    ShotSound(SoundName(sound), delay, semitones);
}

void Piece::PlayCrushEffect(Vector3 offset) const {
    if (mechanic) mechanic->PlayCrushEffect(GetChipCenter() + offset);
}

void Piece::PlayEffect(std::string_view effectId, Vector3 offset) const {
    if (mechanic) mechanic->PlayEffect(effectId, GetChipCenter() + offset);
}

bool Piece::RefuseTap() {
    PlayEffect(Constants::TAP_EFFECT);
    PlaySound(Sound::Click);
    PlayThenIdle(Constants::CHIP_LOCKED_ANIM);
    return false;
}

// ---- Goals

CollectItemData Piece::ItemFor(int goalId) const {
    return {.id = goalId,
            .mechSettingsName = GetMechSettingsName(),
            .item = &Object(),
            .bornPos = GetChipCenter(),
            .onCollectSound = SoundName(Sound::Collect)};
}

// Without a level logic nothing is handed over and the answer is false.
bool Piece::Report(int goalId) const { return Logic() && Logic()->Collect(ItemFor(goalId)); }

} // namespace Match3Engine
