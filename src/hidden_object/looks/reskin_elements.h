#pragma once
#include "events/fair/tournament_type.h"
#include "prelude.h"

class LocalizedTextStyleComponent;
class TMPLocalize;
class TextStyleBase;
namespace engine {
class Image;
class Sprite;
} // namespace engine

// Elements of a window that its configuration dresses anew (ui/windows/dialog_config.h, special_events_reskiner.h).

// Puts texts into another style, and all of them back.
class ReplacedStyles {
public:
    void Put(const Ref<LocalizedTextStyleComponent>& text, const Ref<TextStyleBase>& style);
    void PutBack();
    void Forget() { before.clear(); }

private:
    std::vector<std::pair<Ref<LocalizedTextStyleComponent>, Ref<TextStyleBase>>> before;
};

// A picture, a text or both; it takes what its flags say. Hidden, its text has its former style again.
class UIReskinElement : public Component {
public:
    static void Describe(ClassInfo<UIReskinElement>& c);
    // What is none or has no key stays as it is.
    void UpdateViewContent(const Ref<engine::Sprite>& sprite, const std::string& sheet, const std::string& key,
                           const Ref<TextStyleBase>& textStyle);
    void UpdateTextStyle(const Ref<TextStyleBase>& textStyle) { styles.Put(textStyleComponents, textStyle); }
    void UpdateLocalizationKey(const std::string& sheet, const std::string& key);
    void UpdateActiveState(bool state);
    void SetDefaultStyle() { styles.PutBack(); }

private:
    bool isImage = false, isLocalization = false, isTextStyle = false;
    Ref<engine::Image> image;
    Ref<LocalizedTextStyleComponent> textStyleComponents;
    Ref<TMPLocalize> tmpLocalize;
    ReplacedStyles styles;
};

// Marks a level's window as hard: a title with a picture at either end.
class UIDifficultyModeElement : public Component {
public:
    static void Describe(ClassInfo<UIDifficultyModeElement>& c);
    void UpdateViewContent(const std::vector<Ref<engine::Sprite>>& sprites, const std::string& localizationKey,
                           const Ref<TextStyleBase>& textStyle);
    void UpdateTextStyle(const Ref<TextStyleBase>& textStyle);
    void UpdateActiveState(bool state);
    void SetDefaultStyle() { styles.PutBack(); }

private:
    Ref<engine::Image> leftPart, rightPart; // may be none
    std::vector<Ref<LocalizedTextStyleComponent>> textStyleComponents;
    ReplacedStyles styles;
};

// The base of those that dress a list of objects as soon as they are seen, if their condition holds.
class BaseReskiner : public Component {
public:
    static void Describe(ClassInfo<BaseReskiner>& c) {
        c.Base<Component>();
        FIELDS(c, targetObjectList);
    }
    void OnEnabled() override { CheckCondition(); }
    virtual void CheckCondition() {}
    virtual void CheckCondition(M3TournamentType tournamentType) {}
    virtual void ReSkin() {}

protected:
    std::vector<Ref<SceneObject>> targetObjectList;
};
