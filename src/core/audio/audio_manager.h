#pragma once
#include "core/singletons/mono_singleton.h"

// The usual sounds of the interface.
enum class AudioClipType {
    Custom,
    DefaultButton,
    DefaultClick,
    DefaultCloseButton,
    DefaultWindowOpen,
    DefaultWindowClose,
    None,
    AppearObject,
    AppearRoads,
    ApprearPlants,
    LoadingWindowOpen,
    LoadingWindowClose,
    GirlLose,
    GirlWin,
    GirlMinusLife,
    GirlHey,
};
inline void Describe(EnumNames<AudioClipType>& names) {
    names.Add("Custom", AudioClipType::Custom)
        .Add("DefaultButton", AudioClipType::DefaultButton)
        .Add("DefaultClick", AudioClipType::DefaultClick)
        .Add("DefaultCloseButton", AudioClipType::DefaultCloseButton)
        .Add("DefaultWindowOpen", AudioClipType::DefaultWindowOpen)
        .Add("DefaultWindowClose", AudioClipType::DefaultWindowClose)
        .Add("None", AudioClipType::None)
        .Add("AppearObject", AudioClipType::AppearObject)
        .Add("AppearRoads", AudioClipType::AppearRoads)
        .Add("ApprearPlants", AudioClipType::ApprearPlants)
        .Add("LoadingWindowOpen", AudioClipType::LoadingWindowOpen)
        .Add("LoadingWindowClose", AudioClipType::LoadingWindowClose)
        .Add("GirlLose", AudioClipType::GirlLose)
        .Add("GirlWin", AudioClipType::GirlWin)
        .Add("GirlMinusLife", AudioClipType::GirlMinusLife)
        .Add("GirlHey", AudioClipType::GirlHey);
}

// Plays the sounds of the interface and the music of the garden. So far it is silent.
class AudioManager : public MonoSingleton<AudioManager> {
public:
    static void Describe(ClassInfo<AudioManager>& c) { c.Base<Component>(); }
    void PlayDefaultUISound(AudioClipType clipType) {}
};
