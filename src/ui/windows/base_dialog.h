#pragma once
#include "prelude.h"

struct PopupCallbackParameters {
    enum class Type { None, Accepted, Denied, Skip };
    Type CallbackType = Type::None;
    Any CustomData;
};

// The base of all windows.
class BaseDialog : public Component {
public:
    virtual void Open(Action<PopupCallbackParameters> onClose = {}, Params param = {}) {}
    virtual void Close() {}
};
