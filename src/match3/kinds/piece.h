#pragma once
#include "engine/animation/clip_player.h"
#include "match3/board/constants.h"
#include "match3/board/utils.h"
#include "match3/levels/level_data.h"
#include "match3/looks/art_root.h"
#include "match3/sound/tile_audio_fx_data.h"

namespace Match3Engine {

class EffectBase;
class HammerHandlerVisitor;
class IHandlerVisitor;
class MechanicSet;
class Slot;
struct CollectItemData;

// What the ways of playing ask of whatever was touched.
class IInteractable {
public:
    virtual ~IInteractable() = default;
    // A tap in normal play; true when it goes on to select or swap.
    virtual bool OnDefaultClick(const Ref<Slot>& selected) { return true; }
    virtual void OnHammerClick(HammerHandlerVisitor& visitor) {}
    // Whether it may be swapped that way.
    virtual bool OnSwapBoosterSwap(Side swapSide) { return true; }
};

// What takes several hits: rockets come as many as it needs.
class IPower {
public:
    virtual ~IPower() = default;
    virtual int Power() const = 0;
    virtual void SetPower(int power) = 0; // and shows it
};

enum class Sound : uint8_t { Appear, Click, Match, Move, Crush, Collect };

// Whatever the board is made of: slots, chips, what covers them and what lies under them. Each is a copy of the
// template of its kind (see MechanicSet), which has its id, flags, pictures, clips and sounds; its class only says what
// it does. Whatever a template lacks is silently absent, and takes no time.
//
// Pieces lie below the board's object, so their routines, delayed calls and holds end with the level at the latest.
class Piece : public Component, public IInteractable {
public:
    static void Describe(ClassInfo<Piece>& c);

    int id = -1; // a ChipType; of what is matched, its colour

    // ---- Its kind
    const Ref<MechanicSet>& Mechanic() const { return mechanic; }
    // The name of its content: "Berry3", "Ice".
    const std::string& GetMechSettingsName() const;
    bool Is(std::string_view kind) const { return GetMechSettingsName() == kind; }

    // It stands in its place, and takes from its cell what concerns it. Chips that chance brings get a cell made up.
    virtual void SetUp(const CellData& cell) {}
    // The whole board is built: time to look for partners and neighbours. Substrates come first.
    virtual void Connect() {}
    // What is left to do on it, for rockets and for boards as text: layers, hits, charges, units that a bottle lacks. 0
    // where that means nothing.
    virtual int Layers() const;
    // The colour that it waits for, of what isn't matched itself: a bottle, a boat, a lifebuoy. Else -1.
    virtual int WantedColor() const { return Constants::OUT_OF_RANGE_COLOR; }

    // ---- Its place
    virtual Ref<Slot> GetSlot() const = 0;
    // -1 outside the board.
    int X() const;
    int Y() const;
    Vector3 Position() const { return Object().Position(); }
    void SetPosition(Vector3 position) { Object().SetPosition(position); }
    // Where its effects are, and where things fly from and to.
    virtual Vector3 GetChipCenter() const { return Position(); }

    // ---- Its looks
    const Ref<ArtRootVerticalGroup>& ArtRoot() const { return artRoot; }
    const Ref<ChipAnimationController>& GetAnimation() const { return animation; }
    bool HasAnimation(std::string_view name) const { return animation && animation->Knows(name); }
    float GetAnimationLength(std::string_view name) const { return HasAnimation(name) ? animation->Length(name) : 0; }
    // Without a name: any, also an idle one that never ends.
    bool IsAnimationPlaying(std::string_view name = {}) const { return animation && animation->IsPlaying(name); }
    // From its start, or after the one that plays. False if it has no such clip.
    bool PlayAnimation(std::string_view name, bool queued = false);
    virtual void PlayIdleAnimation(bool queued) { PlayAnimation(Constants::CHIP_IDLE_ANIM, queued); }
    void PlayThenIdle(std::string_view name);
    // co_await PlayToEnd("Destroy"): as long as the clip is, whatever is played meanwhile.
    Routine PlayToEnd(std::string name);
    // To its last moment or its first.
    void StopAnimation();
    void StopAnimAndReset();

    const Ref<TileAudioFXData>& AudioFXData() const { return audioFXData; }
    std::string SoundName(Sound sound) const;
    void PlaySound(Sound sound, float delay = 0, float semitones = 0) const;
    // Those of its mechanic set, at its centre and `offset` from there.
    void PlayCrushEffect(Vector3 offset = {}) const;
    void PlayEffect(std::string_view effectId, Vector3 offset = {}) const;
    // The answer to a tap of what can't be selected: its "Tap" effect, its click and the clip "Locked". Always false.
    bool RefuseTap();

    // ---- Goals
    // Itself as a unit of that goal, for a report that differs in something.
    CollectItemData ItemFor(int goalId) const;
    // Hands it to the level; true when a goal or a bottle took it.
    bool Report(int goalId) const;

    void OnCreated() override;

private:
    friend class MechanicSet;
    Ref<MechanicSet> mechanic;
    Ref<ArtRootVerticalGroup> artRoot;
    Ref<ChipAnimationController> animation;
    Ref<TileAudioFXData> audioFXData;
};

} // namespace Match3Engine
