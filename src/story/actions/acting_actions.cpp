// Actions that let people act, hold things, look different, or have other idles.
#include "core/game/game_controller.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/renderer.h"
#include "engine/scene/layout.h"
#include "location/characters/animation_objects.h"
#include "location/characters/base_character.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/environment/day_controller.h"
#include "location/ground.h"
#include "story/actions/catalogue.h"
#include "story/dialogues/character_dialog.h"

namespace {

// ---- Animations, of a character or else of all animation objects of that name

struct ActorAction : ScActionBase {
    static void Describe(ClassInfo<ActorAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, animation, directionToLook);
    }
    // They turn first.
    std::vector<Ref<CharacterAnimatorController>> Cue() const {
        // Staging::Person is asked first, and the objects of that name are looked up only when
        // there is no such person. The list can be empty, and callers have to cope with that.
        std::vector<Ref<CharacterAnimatorController>> actors;
        // One generic lambda serves people and animation objects alike, since it needs no more
        // than their MovementController and AnimController.
        const auto take = [&](const auto& who) {
            // Turning doesn't depend on having an animator: of three objects that can all move,
            // one without an AnimController still turns, though the returned list has two entries.
            if (who->MovementController()) who->MovementController()->SetDirection(directionToLook);
            if (who->AnimController()) actors.push_back(who->AnimController());
        };
        if (const Ref<BaseCharacter> person = Staging::Person(characterName))
            take(person);
        else
            for (const Ref<AnimationObject>& thing : Game()->GetAnimationObjectByName(characterName)) take(thing);
        return actors;
    }
    std::string characterName, animation;
    int directionToLook = 0;
};

// Plays once, and is waited for.
struct AnimationAction : ActorAction {
    static void Describe(ClassInfo<AnimationAction>& c) {
        c.Base<ActorAction>();
        // The list of actors isn't among the fields; Start fills it from the name.
        FIELDS(c, playInReverse);
    }
    // Cue turns the actors and returns them, and they are kept so that Update can watch exactly
    // those that were started.
    void Start() override {
        ScActionBase::Start();
        actors = Cue();
        // Chosen once before the loop, so that all actors of one name play the same animation even
        // when the choice is random.
        const std::string chosen = Choose();
        for (const auto& actor : actors) actor->PlayTriggerAnimation(chosen, playInReverse);
        // With nobody to wait for, the action ends within Start; otherwise Update ends it.
        if (doNotWaitForFinish || actors.empty()) Finish();
    }
    void Update() override {
        // An actor that is gone or inactive counts as done, as does one whose animation has ended,
        // so that it can't hold up the scene. Of two actors where one has ended and the other
        // still plays, the second keeps the action running.
        const auto acts = [](const auto& actor) { return actor && actor->IsActive() && !actor->isSetAnimationEnd; };
        if (std::none_of(actors.begin(), actors.end(), acts)) Finish();
    }
    void ForceFinish() override {
        // Skipping plays no animation. Cue is called for its side effect alone: within a quest the
        // people still end up looking the right way, and the returned list is dropped.
        if (parentQuest) Cue();
        ScActionBase::ForceFinish();
    }
    // Subclasses replace this to pick the name another way; Start calls it once per run.
    virtual std::string Choose() const { return animation; }

    bool playInReverse = false;
    std::vector<Ref<CharacterAnimatorController>> actors;
};

// Adds nothing to its base, whose directionToLook already does the turning. It is a type of its
// own so that it can be registered under its own name.
struct AnimWithDirectionAction : AnimationAction {};

struct AnimationRandomAction : AnimationAction {
    static void Describe(ClassInfo<AnimationRandomAction>& c) {
        c.Base<AnimationAction>();
        FIELDS(c, animations);
    }
    std::string Choose() const override {
        // The empty list is answered first, as there would be nothing to index. Otherwise this
        // relies on Range leaving out its upper bound: with three names the index is 0, 1 or 2.
        return animations.empty() ? std::string() : animations[Random::Range(0, int(animations.size()))];
    }
    // Used in place of the inherited animation, which this Choose doesn't read.
    std::vector<std::string> animations;
};

// A pose that is held, or given up. An idle that is cut short takes no new one.
struct BoolAnimationAction : ActorAction {
    static void Describe(ClassInfo<BoolAnimationAction>& c) {
        c.Base<ActorAction>();
        FIELDS(c, isPlayAnimation);
    }
    // Finishes at once, but the pose outlasts the action: it is held until something gives it up,
    // such as another of these with isPlayAnimation false.
    void Start() override {
        ScActionBase::Start();
        Pose();
        Finish();
    }
    void ForceFinish() override {
        ScActionBase::ForceFinish();
        // Within a quest the pose is set either way, so that what follows finds people as the
        // story left them. Without one, a pose is still given up but not taken: otherwise a
        // skipped idle could leave somebody stuck in it.
        if (parentQuest || !isPlayAnimation) Pose();
    }
    void Pose() const {
        // Cue runs here too, so giving up a pose also sets the direction.
        for (const auto& actor : Cue()) actor->PlayBoolAnimation(animation, isPlayAnimation);
    }
    bool isPlayAnimation = false;
};

// ---- Idles

Ref<MainCharacterAI> MindOf(const std::string& name) {
    // Null stands for a missing person as well as for one without an AI, so callers need just one
    // check.
    const Ref<BaseCharacter> person = Staging::Person(name);
    return person ? person->CharacterAI() : nullptr;
}

struct IdleAnimationsAction : InstantAction {
    static void Describe(ClassInfo<IdleAnimationsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, character, toAdd, toRemove);
    }
    void Apply() override {
        const Ref<MainCharacterAI> ai = MindOf(character);
        // A missing character is passed over silently here, whereas IdleEnableAction complains.
        if (!ai) return;
        // Adding comes before removing, so a name that is in both lists is added and then removed
        // again.
        for (const std::string& name : toAdd) ai->AddActionStage(name, false, false, ActionPriorityWeight::Default);
        for (const std::string& name : toRemove) ai->RemoveActionsStage(name);
    }
    std::string character;
    std::vector<std::string> toAdd, toRemove;
};

struct IdleEnableAction : InstantAction {
    static void Describe(ClassInfo<IdleEnableAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, character, enable, enableInSave);
    }
    void Apply() override {
        // The return leaves the method when there is an AI, so the complaint below is reached only
        // without one.
        if (const Ref<MainCharacterAI> ai = MindOf(character)) return ai->Enable(enable, enableInSave);
        // The ending tells the two causes apart: "True" means that the character itself is
        // missing, "False" that it is there but has no MainCharacterAI.
        Staging::Grumble("ActionIdleEnable: character or MainCharacterAI script is null. " + character +
                         (Staging::Person(character) ? ", False" : ", True"));
    }
    std::string character = Staging::Heroine;
    bool enable = false, enableInSave = false;
};

struct SpecialIdleAction : PassingAction {
    static void Describe(ClassInfo<SpecialIdleAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, idleName);
    }
    void Apply() override { Staging::PlaySpecialIdle(characterName, idleName); }
    std::string characterName = Staging::Heroine, idleName;
};

// ---- Looks

// By a factor each. It is over with the quickest of them.
struct SetCharactersScaleAction : ScActionBase {
    // The scale is a factor on the size the person has at that moment, not a final size; timeSec
    // is how long that person takes to reach it.
    struct Character {
        static void Describe(ClassInfo<Character>& c) { FIELDS(c, name, scale, timeSec); }
        std::string name;
        float scale = 1, timeSec = 0;
    };
    static void Describe(ClassInfo<SetCharactersScaleAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characters);
    }
    void Start() override {
        ScActionBase::Start();
        Scale(true);
        // Checked right away, so that an action with nobody to scale, or with a change that takes
        // no time, ends within Start instead of one update later.
        Update();
    }
    void Update() override {
        // With times of 1 and 3 seconds the action ends after 1. Finish doesn't stop the slower
        // tween, so later steps may run while somebody still grows.
        if (growing.empty() || std::any_of(growing.begin(), growing.end(), std::mem_fn(&engine::Tween::HasEnded)))
            Finish();
    }
    void ForceFinish() override {
        // An action that hasn't started has no tweens yet, so they are made here and completed.
        // One that is running just completes those it has: scaling again would apply the factor
        // twice, and 1.5 would become 2.25.
        if (IsWaiting()) Scale(false);
        for (const engine::Tween& tween : growing) tween.Complete();
        ScActionBase::ForceFinish();
    }
    void Scale(bool takesTime) {
        // Tweens of an earlier run must go, or their having ended would finish this run at once.
        growing.clear();
        for (const Character& one : characters) {
            const Ref<BaseCharacter> person = Staging::Person(one.name);
            // People who aren't found are left out, so growing can be shorter than characters and
            // the two can't be matched by index.
            if (!person) continue;
            // The target is worked out now, from the present size: somebody at 0.8 with a factor
            // of 1.5 goes to 1.2. A negative time is taken as zero.
            growing.push_back(engine::Tween::Property(person, &BaseCharacter::GetScale, &BaseCharacter::SetScale,
                                                      person->GetScale() * one.scale, std::max(one.timeSec, 0.f)));
            // Completed on the spot when skipping or when no time is given, so that the new size
            // is there before the next entry is read.
            if (!takesTime || one.timeSec <= 0) growing.back().Complete();
        }
    }
    std::vector<Character> characters;
    std::vector<engine::Tween> growing;
};

struct ReturnCharactersOriginalScaleAction : InstantAction {
    static void Describe(ClassInfo<ReturnCharactersOriginalScaleAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characters);
    }
    void Apply() override {
        // No factor is needed to undo the scaling, as the character is asked for its own original
        // size. Names that aren't found are passed over.
        for (const std::string& name : characters)
            if (const auto person = Staging::Person(name)) person->SetOriginalScale();
    }
    std::vector<std::string> characters;
};

struct SetCharacterSkin : InstantAction {
    static void Describe(ClassInfo<SetCharacterSkin>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, characterSkin);
    }
    void Apply() override {
        if (const auto person = Staging::Person(characterName)) person->SetCharacterSkin(characterSkin);
    }
    std::string characterName, characterSkin;
};

struct SwitchObjectOnCharacter : InstantAction {
    static void Describe(ClassInfo<SwitchObjectOnCharacter>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, characterName, objectName, isActive);
    }
    void Apply() override {
        const Ref<BaseCharacter> person = Staging::Person(characterName);
        // Nothing happens without the person or without an activator below it. Every entry with
        // the wanted name is switched, should there be several, and the others stay as they are.
        if (const auto hands = person ? person->GetInChildren<AnimationObjectsActivator>(true) : nullptr)
            for (const auto& held : hands->animObjects)
                if (held.animName == objectName) held.gObject->SetActive(isActive);
    }
    std::string characterName = Staging::Heroine, objectName;
    bool isActive = false;
};

// ---- Props

// A thing that the scene is about pops up, perhaps flies elsewhere in a bow, and is gone again: at once, or when
// the next line has been read.
struct ShowPropAction : ScActionBase {
    static void Describe(ClassInfo<ShowPropAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, sprite, from, to, seconds, staysForWords);
    }
    // Builds the prop, then hands its showing to one tween sequence; the action goes on until
    // Vanish has shrunk the prop and finished it.
    void Start() override {
        using engine::Ease, engine::Tween;
        ScActionBase::Start();
        const auto picture = engine::FindAsset<engine::Sprite>(sprite);
        prop = engine::AssetStore::Get<engine::Layout>("story", "prop")->Make();
        prop->SetPosition(from);
        // The halo belongs to a thing that stays in its place; one that flies goes without.
        prop->Find("halo")->SetActive(!to);
        const Ref<engine::SpriteRenderer> thing = prop->Find("thing")->Get<engine::SpriteRenderer>();
        thing->SetSprite(picture);
        // Brings the longer side to 0.72 whatever the picture's size: bounds of 1.8 by 0.9 give a
        // factor of 0.4, hence 0.72 by 0.36. The check keeps an empty picture from causing a
        // division by zero. This is measured before the tween below starts the prop at scale zero.
        if (const Vector2 size = thing->Bounds().Size(); size.x > 0)
            thing->Object().SetLocalScale(Vector3(1, 1, 1) * (0.72f / std::max(size.x, size.y)));
        const Tween show = Tween::Sequence().Target(prop.Get());
        show.Append(Tween::Scale(prop, 1, 0.25f).From(Vector3(0, 0, 1)).Ease(Ease::OutBack));
        if (to) {
            // The top of the bow lies over the middle, and higher for longer ways: from (0, 0) to
            // (4, 0) the length is 4, the rise 0.5 + 0.6 = 1.1, and the top (2, 1.1).
            const Vector3 top = (from + *to) * 0.5f + Vector3(0, 0.5f + 0.15f * (from - *to).Length());
            show.Append(Tween::Path(prop, {top, *to}, seconds).Ease(Ease::InOutSine));
        } else {
            // Without a target it drifts up a little, which also keeps it in view for the given
            // seconds.
            show.Append(Tween::Move(prop, from + Vector3(0, 0.1f), seconds).Ease(Ease::InOutSine));
        }
        // The callback is wrapped because the action can be cut short, and its prop destroyed,
        // before the sequence gets there.
        if (!staysForWords) show.Then(WhileRunning([this] { Vanish(); }));
        // The count is taken at the start, so that lines read earlier don't send the prop away.
        linesRead = Staging::Dialogue()->LinesRead();
    }
    void Update() override {
        const int read = Staging::Dialogue()->LinesRead();
        // The stored count is renewed on each call, so one line read is noticed once: after 4
        // became 5, the next call compares with 5.
        if (read != std::exchange(linesRead, read) && staysForWords) Vanish();
    }
    // The action finishes when the shrinking is done, so whatever waits for it starts 0.18 seconds
    // after the prop begins to go.
    void Vanish() { engine::Tween::Scale(prop, 0, 0.18f).Ease(engine::Ease::InBack).Finally(ThenFinish()); }
    void Finish() override {
        ScActionBase::Finish();
        // Both the normal end and a skip come through here, so the prop is cleared away in one
        // place. It is null when the action was skipped before Start made one.
        if (prop) prop->Destroy();
    }
    void ForceFinish() override { Finish(); }

    std::string sprite; // "story/frog"; read only when it is needed
    Vector3 from;
    std::optional<Vector3> to;
    // The time of the flight or drift alone; popping up takes another 0.25 and vanishing 0.18, so
    // the default makes about 1.13 in all when it doesn't stay for words.
    float seconds = 0.7f;
    bool staysForWords = false;

    Ref<SceneObject> prop;
    int linesRead = 0;
};

// ---- Things that belong to one scene

// They stand among its people, or lie on the ground below them, until the scene clears them away.
struct PutThingAction : PassingAction {
    // Every thing is named with this prefix and its sprite, as in "scene: story/frog". Things
    // finds them again by that name alone, so renaming such an object would hide it from moving
    // and clearing.
    static constexpr std::string_view Mark = "scene: ";
    static constexpr int OnTheGround = -1050; // over the lawn and its ways, below all shadows
    static void Describe(ClassInfo<PutThingAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, sprite, clip, at, height, size, lies);
    }
    void Apply() override {
        const Ref<SceneObject> stage = engine::World::Get().FindTagged("CharTag");
        if (!stage) return;
        const Ref<SceneObject> thing = SceneObject::Create(std::string(Mark) + sprite, stage.Get());
        thing->SetPosition(at);
        thing->SetLocalScale({size, size, 1});
        thing->Add<OnGround>();
        // No SortingGroup is added in this method; the line relies on the object having one by
        // now.
        if (lies) thing->Get<engine::SortingGroup>()->SetSortingOrder(OnTheGround);
        // The picture is a child of its own, so that it can be raised while the thing itself keeps
        // its place on the ground.
        const auto picture = SceneObject::Create("picture", thing.Get())->Add<engine::SpriteRenderer>();
        // The parent's scale is divided out, so that height isn't shrunk with the size: 1.4 at
        // size 0.7 gives a local 2, which the scale turns back into 1.4. Size must therefore not
        // be zero.
        picture->Object().SetLocalPosition({0, height / thing->LocalScale().y});
        picture->SetSprite(engine::FindAsset<engine::Sprite>(sprite));
        // The clip is optional; when none is found the picture simply stands still.
        if (const auto movement = engine::FindAsset<engine::AnimationClip>(clip)) {
            const auto player = picture->Object().Add<engine::ClipPlayer>();
            player->clips = {movement};
            player->start = movement->Name();
            player->Play();
        }
        // ClearThingsAction fades this same group out again, so every thing needs one.
        const Ref<engine::FadeGroup> group = thing->Add<engine::FadeGroup>();
        // Has to come after SetSprite, as the answer depends on the picture.
        group->SetIgnoresParents(DayController::Shines(picture->Sprite()));
        engine::Tween::Fade(group, 1, 0.3f).From(0.f);
    }
    // Those of a scene that show that picture, or all.
    static std::vector<SceneObject*> Things(const std::string& sprite) {
        const Ref<SceneObject> stage = engine::World::Get().FindTagged("CharTag");
        std::vector<SceneObject*> things;
        // Copied out of the stage, so that callers can go through the list while its objects are
        // changed. The pointers own nothing and are meant for use at once.
        if (stage) things.assign(stage->Children().begin(), stage->Children().end());
        std::erase_if(things, [&](const SceneObject* thing) {
            const std::string_view name = thing->Name();
            // The prefix is tested first, which keeps people and other children of the stage out.
            // What follows it must equal the sprite in full: "story/frog" doesn't match "scene:
            // story/frogs".
            return !name.starts_with(Mark) || (!sprite.empty() && name.substr(Mark.size()) != sprite);
        });
        return things;
    }
    std::string sprite, clip; // which it plays
    Vector3 at;
    float height = 0, size = 0.7f; // that of people
    bool lies = false;
};

// One of them goes elsewhere, and the scene goes on meanwhile.
struct MoveThingAction : PassingAction {
    static void Describe(ClassInfo<MoveThingAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, sprite, to, seconds);
    }
    void Apply() override {
        // All matches go to the same spot, and an empty sprite matches every thing of the scene.
        for (SceneObject* const thing : PutThingAction::Things(sprite))
            engine::Tween::Move(thing, to, seconds).Ease(engine::Ease::InOutSine);
    }
    std::string sprite;
    Vector3 to;
    float seconds = 1;
};

struct ClearThingsAction : InstantAction {
    static void Describe(ClassInfo<ClearThingsAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, sprite);
    }
    void Apply() override {
        // Destroyed only after the fade, so for 0.3 seconds Things still finds it under its name.
        for (SceneObject* const thing : PutThingAction::Things(sprite))
            engine::Tween::Fade(thing->Get<engine::FadeGroup>(), 0, 0.3f).Finally(thing, [thing] { thing->Destroy(); });
    }
    std::string sprite; // empty: all
};

struct ShowEffectAction : PassingAction {
    static void Describe(ClassInfo<ShowEffectAction>& c) {
        c.Base<ScActionBase>();
        FIELDS(c, effect, position);
    }
    void Apply() override { engine::ShowEffect(effect, nullptr, position); }
    std::string effect;
    Vector3 position;
};

} // namespace

// The strings are given apart from the types, so a struct can be renamed without changing the name
// it is registered under. ActorAction is left out, being just a base for others.
void AddActingActions() {
    Classes::Add<AnimationAction>("AnimationAction");
    Classes::Add<AnimationRandomAction>("AnimationRandomAction");
    Classes::Add<AnimWithDirectionAction>("AnimWithDirectionAction");
    Classes::Add<BoolAnimationAction>("BoolAnimationAction");
    Classes::Add<IdleAnimationsAction>("IdleAnimationsAction");
    Classes::Add<IdleEnableAction>("IdleEnableAction");
    Classes::Add<SpecialIdleAction>("SpecialIdleAction");
    Classes::Add<SetCharactersScaleAction>("SetCharactersScaleAction");
    Classes::Add<ReturnCharactersOriginalScaleAction>("ReturnCharactersOriginalScaleAction");
    Classes::Add<SetCharacterSkin>("SetCharacterSkin");
    Classes::Add<SwitchObjectOnCharacter>("SwitchObjectOnCharacter");
    Classes::Add<ShowPropAction>("ShowPropAction");
    Classes::Add<PutThingAction>("PutThingAction");
    Classes::Add<MoveThingAction>("MoveThingAction");
    Classes::Add<ClearThingsAction>("ClearThingsAction");
    Classes::Add<ShowEffectAction>("ShowEffectAction");
}
