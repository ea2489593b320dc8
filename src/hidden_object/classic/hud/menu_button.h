#pragma once
#include "prelude.h"

namespace engine {
class Button;
}

// Opens the level's menu, or asks whether to leave a level of the speed league.
class MenuButton : public Component {
public:
    static void Describe(ClassInfo<MenuButton>& c);
    void Init();
    void Open();

private:
    Ref<engine::Button> _openMenuButton;
};

// A menu that lies in the scene itself.
class MenuPanel : public Component {
public:
    static void Describe(ClassInfo<MenuPanel>& c);
    void Init();
    void Open();
    void Resume();
    void Quit();

private:
    Ref<SceneObject> _menuPanel;
    Ref<engine::Button> _openMenuButton, _resumeGameButton, _quitButton;
    Hold pause;
};
