#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

class LightElement;
namespace engine {
class FadeGroup;
class Renderer;
class Sprite;
} // namespace engine

// The light of the location, on its camera. It is day until the story asks for something else, and again whenever the
// location is loaded; between two scenes it is evening when it is evening where the player is. Darkness tints all that
// doesn't shine, and a veil lies over it, in which the morning opens a circle round somebody. Lamps burn in the
// evening. A new change ends the one before it.
class DayController : public Component {
public:
    static void Describe(ClassInfo<DayController>& c);

    void SetEvening();
    void SetNight(const std::string& nameCharacter);
    void SetForceNight(const std::string& nameCharacter); // straight from the day
    void SetNightToEvening(const std::string& nameCharacter);
    void SetMorning(const std::string& nameCharacter);
    bool IsDay() const { return isByClock || (light == Color() && !change.IsPlaying()); } // for the story
    static inline std::function<int()> hourOfPlayer;                                      // none: it is always day
    void OnFrame() override;
    bool isNight = false; // from the evening until the morning

    void Add(const Ref<LightElement>& light);
    void Remove(const Ref<LightElement>& light) { std::erase(lampsLight, light); }
    static bool Shines(const Ref<engine::Sprite>& picture); // keeps its colours in the dark

private:
    void Change(Color to, float seconds, bool lampsBurn, const std::string& circleRound = {});
    void Show(Color now);

    Color eveningColor, nightColor; // times which all is seen
    Ref<engine::FadeGroup> darkened;
    Ref<engine::Renderer> overlay;
    float radius = 20;                                               // to which the circle opens
    std::vector<Ref<engine::FadeGroup>> byDay, afterSunset, byNight; // the sun's rays; the evening sky; moon and stars
    std::vector<Ref<engine::FadeGroup>> untilMorning;                // small lights

    std::vector<Ref<LightElement>> lampsLight;
    Color light;
    bool areLampsLit = false, isByClock = false;
    engine::Tween change;
};

// What is on its object and below it is there only while the lamps burn, and isn't darkened.
class LightElement : public Component {
public:
    void SetLit(bool lit, float seconds);
    void OnCreated() override;
    void OnDestroyed() override;

private:
    Ref<DayController> dayController;
    bool isLit = false;
};

// An area that lies in shade until the story has reached it.
class LocationShadows : public Component {
public:
    static void Describe(ClassInfo<LocationShadows>& c);
    void Init();
    void ChangeSpritesColor();
    void RestoreToWhite();
    void ChangeSpritesColorInTime();
    void RestoreToWhiteInTime();

private:
    void Show(float shade);
    void Fade(float from, float to);

    int locationIndex = 0; // from which it is lit
    Color shadowColor{0.4f, 0.4f, 0.4f, 1}, startBgColor{0, 0, 0, 0.51f};
    float timeOfChange = 3;
    std::string plantationCondition;                        // a quest that lights it too
    std::string buildingName, progressSkin;                 // a step that comes with the light
    std::vector<Ref<engine::SpriteRenderer>> groundSprites; // mark it while it is dark
    engine::Tween fade;
};
