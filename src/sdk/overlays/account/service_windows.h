#pragma once
#include "engine/ui/control.h"
#include "sdk/overlays/framework/window.h"

// The windows that lie over the others until the player has answered. Hidden with all the others, they count as closed.
namespace QuillonSDK {

// What the server refused, in words of its own for the codes that have some.
class ErrorWindow : public Window {
public:
    static void Describe(ClassInfo<ErrorWindow>& c);
    void UpdateText(int errorCode, const std::string& message);
    void Ask(Action<> callback); // when it has been read
    void OnEscape() override { closeButton->Click(); }
    void OnCreated() override;
    void OnDisabled() override;

private:
    Ref<engine::Button> closeButton;
    Ref<engine::Text> errorCodeTextElement, errorCodeDescriptionTextElement;
    Event<> closed;
};

class NoConnectionWindow : public Window {
public:
    static void Describe(ClassInfo<NoConnectionWindow>& c);
    void Ask(Action<> retry, Action<> close); // without `close` one can only try again
    void OnEscape() override { closeButton->Click(); }
    void OnCreated() override;
    void OnDisabled() override;

private:
    enum class WindowCallbackType { Close, Retry };
    void Answer(WindowCallbackType type);

    Ref<engine::Button> retryButton, closeButton;
    Event<WindowCallbackType> answered;
};

} // namespace QuillonSDK
