/*
 * Turns lists of integers into display strings and hands them to text elements. A formatter passes
 * its whole list on through FillAll or takes the leading number through First, then fills a
 * template that is its own or comes from Language by key and sheet. The time formatters split that
 * number, in seconds, by integer division. FormatTextSetter sends one list through several
 * formatters, while UITextFormatter fills its own template without any.
 */
#include "ui/text/text_formatters.h"

#include "data/language/language.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"

// The formatters' own operation is called Format too.
template <class... T> static std::string Fill(std::string_view format, const T&... values) {
    return engine::Format(format, values...);
}

static std::string FillAll(std::string_view format, const std::vector<int>& args) {
    const std::vector<engine::FormatValue> values(args.begin(), args.end());
    // WithAmounts works on the template before the values go in, and only here; callers of Fill
    // hand theirs over unchanged.
    return engine::FormatWith(engine::WithAmounts(format), values);
}

// An empty list counts as 0, since front() on an empty vector is undefined; later numbers are
// ignored.
static int First(const std::vector<int>& args) { return args.empty() ? 0 : args.front(); }

void StaticTextFormatter::Describe(ClassInfo<StaticTextFormatter>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, text);
}
std::string StaticTextFormatter::Format(const std::vector<int>& args) const { return FillAll(text, args); }

void LocalizedTextFormatter::Describe(ClassInfo<LocalizedTextFormatter>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, sheetTitle, textKey);
}
std::string LocalizedTextFormatter::Format(const std::vector<int>& args) const {
    return FillAll(Language::Get(textKey, sheetTitle), args);
}

void DevideTextFormatter::Describe(ClassInfo<DevideTextFormatter>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, text, divideValue);
}
std::string DevideTextFormatter::Format(const std::vector<int>& args) const {
    const int value = First(args);
    // With divideValue 1000, 999 goes to AmountText and 1999 gives 1, as the remainder is dropped.
    // The inner test keeps a divideValue of 0 from dividing by zero.
    return value < divideValue ? engine::AmountText(value) : Fill(text, divideValue ? value / divideValue : 0);
}

// ---- Of seconds

void TimeTextFormatter::Describe(ClassInfo<TimeTextFormatter>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, timeFormat);
}
std::string TimeTextFormatter::Format(const std::vector<int>& args) const {
    const int s = First(args);
    // 3725 gives 1, 2 and 5; hours don't wrap at a day, so 90000 gives 25, 0 and 0.
    return Fill(timeFormat, s / 3600, s / 60 % 60, s % 60);
}

void MinutesTextFormatter::Describe(ClassInfo<MinutesTextFormatter>& c) {
    c.Base<engine::Asset>();
    FIELDS(c, sheetTitle, minutesOnlyTextKey, hoursTextKey, hoursOnlyTextKey, minutesOnly, hoursOnly);
}
std::string MinutesTextFormatter::Format(const std::vector<int>& args) const {
    const int s = First(args), hours = s / 3600, minutes = s / 60 % 60;
    const auto text = [this](const std::string& key) { return Language::Get(key, sheetTitle); };
    // Wins over hoursOnly and counts the hours in, with a fraction: 5430 seconds give 90.5.
    if (minutesOnly) return Fill(text(minutesOnlyTextKey), double(s) / 60);
    if (hoursOnly) return Fill(text(hoursOnlyTextKey), hours % 24);
    if (hours == 0) return Fill(text(minutesOnlyTextKey), minutes);
    // 5400 fills hoursTextKey's text with 1 and 30, while 7200 has no minutes left and takes
    // hoursOnlyTextKey.
    return Fill(text(minutes > 0 ? hoursTextKey : hoursOnlyTextKey), hours, minutes);
}

void LocalizedTimeTextFormatter::Describe(ClassInfo<LocalizedTimeTextFormatter>& c) {
    c.Base<engine::Asset>();
    c.Field("minutesformat", &LocalizedTimeTextFormatter::minutesFormat);
    FIELDS(c, hoursFormat, hoursAndMinutesFormat, sheetTitle, minuteTextKey, minutesTextKey, minutes2TextKey,
           hourTextKey, hoursTextKey, hours2TextKey, minutesOnly, hoursOnly);
}

// Picks by the last digit, with 12 to 14 excepted: 3 and 22 take few; 0, 12 and 21 take many. The
// result refers to one of the arguments, so these must outlive it, as the callers' members do.
static const std::string& WordFor(int count, const std::string& one, const std::string& few, const std::string& many) {
    if (count == 1) return one;
    const int last = count % 10;
    return last >= 2 && last <= 4 && (count < 11 || count > 14) ? few : many;
}
std::string LocalizedTimeTextFormatter::Minutes(int count) const {
    const std::string& key = WordFor(count, minuteTextKey, minutesTextKey, minutes2TextKey);
    return Fill(minutesFormat, count, Language::Get(key, sheetTitle));
}
std::string LocalizedTimeTextFormatter::Hours(int count) const {
    const std::string& key = WordFor(count, hourTextKey, hoursTextKey, hours2TextKey);
    return Fill(hoursFormat, count, Language::Get(key, sheetTitle));
}
std::string LocalizedTimeTextFormatter::Format(const std::vector<int>& args) const {
    const int s = First(args), hours = s / 3600, minutes = s / 60 % 60;
    // 90 seconds are 1.5 and 150 are 2.5, and both become 2.
    if (minutesOnly) return Minutes(int(std::nearbyint(double(s) / 60))); // halves to the even neighbour
    if (hoursOnly || (hours != 0 && minutes == 0)) return Hours(hours);
    // The joint format gets two finished phrases, not numbers: 3660 passes Hours(1) and
    // Minutes(1).
    return hours == 0 ? Minutes(minutes) : Fill(hoursAndMinutesFormat, Hours(hours), Minutes(minutes));
}

// ---- Into views

void FormatTextSetter::Element::Describe(ClassInfo<Element>& c) { FIELDS(c, textFormatter, text); }
void FormatTextSetter::Describe(ClassInfo<FormatTextSetter>& c) { FIELDS(c, elements); }
void FormatTextSetter::SetText(const std::vector<int>& args) const {
    // A pair that lacks its formatter or its text is skipped, and the others are still set.
    for (const Element& element : elements)
        if (element.textFormatter && element.text) element.text->SetText(element.textFormatter->Format(args));
}

void UITextFormatter::Describe(ClassInfo<UITextFormatter>& c) {
    c.Base<Component>();
    FIELDS(c, textToDisplay, textFormat);
}
void UITextFormatter::SetFormattedText(int valueFrom, int valueTo) {
    textToDisplay->SetText(Fill(textFormat, valueFrom, valueTo));
}
void UITextFormatter::SetFormattedText(float valueFrom, float valueTo) {
    textToDisplay->SetText(Fill(textFormat, valueFrom, valueTo));
}

void TMPExtention::WrapWithTrailingDots(engine::Text& label, int numDots) {
    const auto& lines = label.GetLayout().Lines();
    if (lines.size() < 2 || lines[1].count == 0) return;
    // The dots replace the line's last characters: 20 with 3 dots keep 17. A line shorter than the
    // dots keeps none instead of going negative.
    const size_t keep = size_t(std::max(0, lines[0].count - numDots));
    // keep counts laid-out characters, but substr counts bytes of the string, so source translates
    // between the two.
    label.SetText(label.GetText().substr(0, label.GetLayout().Characters()[keep].source) +
                  std::string(size_t(numDots), '.'));
}

std::string RandomTextGenerator::RandomString(int length) {
    static constexpr std::string_view Signs = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text;
    for (; length > 0; --length) text += Signs[size_t(Random::Range(0, int(Signs.size())))];
    return text;
}
