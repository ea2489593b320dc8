#pragma once
#include "engine/assets/asset.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Image;
class Text;
} // namespace engine
namespace Match3Level {
struct LevelBalance;
}

enum class Complexity { Normal, Middle, Hard };

// The colours in which windows tell how hard a level is.
class ComplexityReskin : public engine::Asset {
public:
    static void Describe(ClassInfo<ComplexityReskin>& c);
    Color GetColorWindow(Complexity complexity) const { return Pick(complexity, WinNormal, WinMid, WinHard); }
    Color GetColorBoost(Complexity complexity) const { return Pick(complexity, BoostNormal, BoostMid, BoostHard); }

private:
    static Color Pick(Complexity complexity, Color normal, Color middle, Color hard) {
        return complexity == Complexity::Hard ? hard : complexity == Complexity::Middle ? middle : normal;
    }
    Color WinNormal, WinMid, WinHard, BoostNormal, BoostMid, BoostHard;
};

// A window about the current level: it wears its colour, and shows what a hard one pays on top.
class ComplexityDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ComplexityDialog>& c);

protected:
    // Normal for a level that the balance doesn't know.
    Complexity Reskin();

private:
    Ref<ComplexityReskin> reskinData;
    std::vector<Ref<engine::Image>> windowsElementsToReskin, boostElementsToReskin;
    Ref<SceneObject> rewardImage;
    Ref<engine::Text> rewardText;
};
