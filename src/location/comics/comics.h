#pragma once
#include "prelude.h"

namespace engine {
class ClipPlayer;
class Figure;
class RectTransform;
} // namespace engine

// A picture story over the whole screen that stays for a while, closes, calls back once and is gone.
class BaseComics : public Component {
public:
    static void Describe(ClassInfo<BaseComics>& c);
    void Open(Action<> callback);
    void Close();
    void OnTap(); // brings what has yet to come; then it closes

private:
    float lifeTime = 5, closeDelay = 0.5f; // seconds
    Action<> onClosed;
    bool isClosing = false;
};

// One clip of a panel, and where the panel lies while it plays.
struct SpineAnimParams {
    static void Describe(ClassInfo<SpineAnimParams>& c);
    std::string animName;
    Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, anchoredPosition;
    Vector3 localScale{1, 1, 1};
};

// One panel: a figure that plays its clips one after the other.
class ComicsSpineAnim : public Component {
public:
    static void Describe(ClassInfo<ComicsSpineAnim>& c);
    float Show(const SpineAnimParams& clip); // tells how long it takes

    Ref<engine::Figure> spine;
    Ref<engine::RectTransform> spineRoot;
    std::vector<SpineAnimParams> animsSettings;
};

// A story of moving panels. Between two of them one clip covers the screen and another uncovers it. At the end it calls
// back once and is gone.
class BaseSpineComics : public Component {
public:
    static void Describe(ClassInfo<BaseSpineComics>& c);
    void Open(Action<> onClose);
    void Close();

private:
    Routine PlayPanels();
    Routine PlayClip(const std::string& name);
    Routine End();

    Ref<engine::ClipPlayer> anim;
    std::string openAnimName, closeAnimName;
    std::vector<Ref<ComicsSpineAnim>> comicsToPlay;
    Action<> onCloseCallback;
    bool isClosing = false;
};
