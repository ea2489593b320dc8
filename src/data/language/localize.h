#pragma once

// Shows texts, and reads them again when the language has changed.
class ILocalize {
public:
    virtual ~ILocalize() = default;
    virtual void OnLanguageSwitch() = 0;
};
