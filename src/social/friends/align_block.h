#pragma once
#include "engine/ui/rect_transform.h"
#include "prelude.h"

// A column behind a window of one row, which rolls to the row that is to be seen.
class UIScrollRectAlignBlock : public Component {
public:
    static void Describe(ClassInfo<UIScrollRectAlignBlock>& c);
    // Measures it: it must rest at its first row by then. Once.
    virtual void InitTab();
    bool Inited() const { return inited; }
    virtual void AlignToPosition(int index, bool immediate, float duration);

protected:
    virtual float TargetVerticalPosition(int index) const {
        return contentVerticalPosition + elementHeight * float(index);
    }

    Ref<engine::RectTransform> tabElement, elementToMove; // a row, and the column
    float contentVerticalPosition = 0, elementHeight = 0; // a row's, with what is between two

private:
    bool inited = false;
};
