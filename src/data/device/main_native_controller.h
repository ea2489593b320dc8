#pragma once
#include "services/native_dialog/native_dialog.h"

namespace MainNative {

// The game's way to the operating system's dialog.
class MainNativeController {
public:
    // Returns at once. The answer is 1 for `cancelButton`, which comes first, and 0 for `acceptButton`.
    static Ref<NativeDialog> ShowDialog(const std::string& title, const std::string& body,
                                        const std::string& acceptButton, const std::string& cancelButton,
                                        Action<int> resultCallback) {
        return NativeDialog::Show(title, body, cancelButton, acceptButton,
                                  Action<bool>([resultCallback](bool first) { resultCallback(first ? 1 : 0); }));
    }
};

} // namespace MainNative
