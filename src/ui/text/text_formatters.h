#pragma once
#include "engine/assets/asset.h"
#include "engine/scene/layout.h"
#include "engine/ui/text.h"
#include "prelude.h"

// Turns numbers into the text that a view shows. Views refer to one of the assets below, so that content decides
// whether 5400 seconds read as a clock or as words.
struct ITextFormatter {
    virtual ~ITextFormatter() = default;
    virtual std::string FormatString() const { return {}; } // as it is written, if there is one
    virtual std::string Format(const std::vector<int>& args) const = 0;
};

class StaticTextFormatter : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<StaticTextFormatter>& c);
    std::string FormatString() const override { return text; }
    std::string Format(const std::vector<int>& args) const override;
    std::string text;
};

class LocalizedTextFormatter : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<LocalizedTextFormatter>& c);
    std::string Format(const std::vector<int>& args) const override;
    std::string sheetTitle, textKey;
};

// 999, then 1K.
class DevideTextFormatter : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<DevideTextFormatter>& c);
    std::string FormatString() const override { return text; }
    std::string Format(const std::vector<int>& args) const override;
    std::string text;
    int divideValue = 1000;
};

// ---- Of seconds

// With all hours {0}, minutes {1} and seconds {2}.
class TimeTextFormatter : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<TimeTextFormatter>& c);
    std::string Format(const std::vector<int>& args) const override;
    std::string timeFormat;
};

// One text for minutes, one for hours, one for both.
class MinutesTextFormatter : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<MinutesTextFormatter>& c);
    std::string Format(const std::vector<int>& args) const override;
    std::string sheetTitle, minutesOnlyTextKey, hoursTextKey, hoursOnlyTextKey;
    bool minutesOnly = false, hoursOnly = false;
};

// "2 hours 1 minute", with the words' plural forms as Slavic languages have them.
class LocalizedTimeTextFormatter : public engine::Asset, public ITextFormatter {
public:
    static void Describe(ClassInfo<LocalizedTimeTextFormatter>& c);
    std::string Format(const std::vector<int>& args) const override;
    std::string minutesFormat, hoursFormat, hoursAndMinutesFormat;
    std::string sheetTitle;
    std::string minuteTextKey, minutesTextKey, minutes2TextKey; // 1; 2 to 4, 22 to 24, ...; all others
    std::string hourTextKey, hoursTextKey, hours2TextKey;
    bool minutesOnly = false, hoursOnly = false;

private:
    std::string Minutes(int count) const;
    std::string Hours(int count) const;
};

// ---- Into views

// Gives one value to several texts, each in its own form.
class FormatTextSetter {
public:
    struct Element {
        static void Describe(ClassInfo<Element>& c);
        Ref<ITextFormatter> textFormatter;
        Ref<engine::Text> text;
    };
    static void Describe(ClassInfo<FormatTextSetter>& c);
    void SetText(const std::vector<int>& args) const;

private:
    std::vector<Element> elements;
};

// Shows two numbers, such as "3/10".
class UITextFormatter : public Component {
public:
    static void Describe(ClassInfo<UITextFormatter>& c);
    void SetFormattedText(int valueFrom, int valueTo);
    void SetFormattedText(float valueFrom, float valueTo);
    void DisableText() { textToDisplay->SetText(""); }

private:
    Ref<engine::Text> textToDisplay;
    std::string textFormat = "{0}/{1}";
};

namespace UITextMultyColor {
inline constexpr std::string_view COLOR_WHITE_KEY = "#FFFFFF", COLOR_BROWN_KEY = "#C15A3C", COLOR_RED_KEY = "#FF0000",
                                  COLOR_LIGHT_RED_KEY = "#FE4B06";
inline std::string GetTagFromColor(std::string_view color) { return "<color=" + std::string(color) + ">"; }
} // namespace UITextMultyColor

namespace TMPExtention {
// Cuts a text that takes more than one line to its first, with so many dots at the end.
void WrapWithTrailingDots(engine::Text& label, int numDots);
} // namespace TMPExtention

namespace RandomTextGenerator {
// Capitals and digits.
std::string RandomString(int length);
} // namespace RandomTextGenerator
