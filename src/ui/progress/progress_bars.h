#pragma once
#include "engine/animation/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "persistence/bundles/references/asset_kinds.h"
#include "ui/text/text_formatters.h"

// Bars that show how far something has come, at once or on their way from an older value. A new value always wins over
// one that is still on its way. A maximum of 0 counts as full.

// One made of a slider.
class UIProgressBar : public Component {
public:
    void OnCreated() override { slider = Get<engine::Slider>(); }
    // With a gap, even an empty bar shows a twentieth.
    virtual void SetData(float maxValue, float needValue, float oldValue, bool needAnimation, bool needGap = false);
    virtual void SetDataAnimated(float maxValue, float needValue, float oldValue, float duration, float delay,
                                 Action<> onComplete = {}, bool needGap = false);

protected:
    Ref<engine::Slider> slider;

private:
    engine::Tween tween;
};

// With its value as a text, and a mark when it is full.
class UIProgressBarWithInfo : public UIProgressBar {
public:
    static void Describe(ClassInfo<UIProgressBarWithInfo>& c);
    void OnCreated() override;
    void SetData(float maxValue, float needValue, float oldValue, bool needAnimation, bool needGap) override;
    const Ref<engine::Text>& InfoText() const { return infoText; }

private:
    void OnSliderValueChanged(float value);
    Ref<engine::Text> infoText;
    std::string infoFormat = "{0}/{1}";
    bool useFullState = false, showFullProgressInfo = true;
    Ref<SceneObject> fullStateMark;
};

// A mark at some place of a bar.
class UIProgressBarPart : public Component {
public:
    static void Describe(ClassInfo<UIProgressBarPart>& c);
    void OnCreated() override;
    float GetValue() const { return value; }
    virtual void SetValue(float newValue);
    void SetValue(float newValue, const Ref<engine::Sprite>& sprite);
    void SetValue(float newValue, const std::string& text);
    virtual void SetTextValue(const std::string& text);
    const Ref<engine::Image>& Image() const { return image; }

private:
    Ref<engine::Text> info;
    Ref<engine::Image> image;
    float value = 0; // in the bar's units
    AssetBundleSprite reference;
};

// The marks of a bar, each at its value's place.
class ProgressBarParts {
public:
    static void Describe(ClassInfo<ProgressBarParts>& c);
    // The one at this index; a new copy of the template where there is none.
    Ref<UIProgressBarPart> GetOrAdd(size_t index);
    void Place(const Ref<UIProgressBarPart>& part, float value, float maxValue) const;
    template <class T> Ref<T> Get(size_t index) const {
        return index < parts.size() ? parts[index].template As<T>() : Ref<T>();
    }
    void Clear();

    bool isHorizontal = true;
    Ref<engine::RectTransform> root;
    Ref<UIProgressBarPart> pattern;
    std::vector<Ref<UIProgressBarPart>> parts;
};

class UIDailyBonusProgressBarPart;
class UIProgressBarWithCustomParts : public UIProgressBar {
public:
    static void Describe(ClassInfo<UIProgressBarWithCustomParts>& c);
    int MinValue = 0, MaxValue = 0;
    int CurrentValue() const { return slider ? int(slider->Value()) : 0; }
    void SetCurrentValue(int value);

    Ref<UIProgressBarPart> CreatePart(size_t index, int value);
    // With "Day 3" as its text.
    Ref<UIDailyBonusProgressBarPart> GetPart(size_t index, int value, int day, const std::string& dayStr);
    // With a view of its own on it instead of the value.
    Ref<SceneObject> CreatePart(size_t index, int value, const SceneObject& view);
    template <class T> Ref<T> GetPart(size_t index) const { return parts.Get<T>(index); }
    void ClearPartsRoot() { parts.Clear(); }

private:
    ProgressBarParts parts;
};

// One made of an image that fills.
class UIProgressBarSimple : public Component {
public:
    static void Describe(ClassInfo<UIProgressBarSimple>& c);
    float CurrentValue() const { return progressBarView->FillAmount(); } // 0 to 1
    void SetData(float maxValue, float needValue, float oldValue, bool needAnimation);
    void SetDataAnimated(float maxValue, float needValue, float oldValue, float duration, float delay,
                         Action<> onComplete = {});
    // From where it is.
    void SetDataAnimated(float maxValue, float needValue, float duration, float delay, Action<> onComplete = {}) {
        SetDataAnimated(maxValue, needValue, CurrentValue() * maxValue, duration, delay, std::move(onComplete));
    }
    void DisableProgressBarText() {
        if (progressInfo) progressInfo->DisableText();
    }

protected:
    virtual void OnUpdateHandler(float fill) {}

private:
    void ShowText(float maxValue, float needValue);
    void Animate(float from, float to, float duration, float delay, Action<> onComplete);
    Ref<engine::Image> progressBarView;
    Ref<UITextFormatter> progressInfo;
    engine::Wire onStartAnimate, onEndAnimate;
    engine::Tween tweener;
};

// With marks, and who wants to know when they are reached.
class UIProgressBarWithParts : public UIProgressBarSimple {
public:
    static void Describe(ClassInfo<UIProgressBarWithParts>& c);
    // Before the first part, and before each new run: every part is told again.
    void Init(float min, float max);
    float MinValue() const { return minValue; }
    float MaxValue() const { return maxValue; }
    Ref<UIProgressBarPart> CreatePart(size_t index, float value);
    Ref<UIProgressBarPart> CreatePart(size_t index, float value, const std::string& textValue);
    template <class T> Ref<T> GetPart(size_t index) const { return parts.Get<T>(index); }
    void ClearPartsRoot() { parts.Clear(); }
    Event<int> OnPartReached; // its index, once in a run
    Event<float> OnStep;      // the fill in the bar's units

protected:
    void OnUpdateHandler(float fill) override;

private:
    ProgressBarParts parts;
    float minValue = 0, maxValue = 1;
    std::vector<size_t> reachedParts;
};

// A day of the daily bonus.
class UIDailyBonusProgressBarPart : public UIProgressBarPart {
public:
    static void Describe(ClassInfo<UIDailyBonusProgressBarPart>& c);
    void SetCheckMarkState(bool isEnable);

private:
    Ref<SceneObject> checkMarkGO;
};
