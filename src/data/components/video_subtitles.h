#pragma once
#include "engine/animation/tween.h"
#include "engine/assets/asset.h"

struct SubtitleData {
    static void Describe(ClassInfo<SubtitleData>& c) { FIELDS(c, time, text, aliveTime); }
    double time = 0; // seconds into the film
    std::string text;
    float aliveTime = 3; // that it stays
};

class SubtitlesSO : public engine::Asset {
public:
    static void Describe(ClassInfo<SubtitlesSO>& c) {
        c.Base<Asset>();
        FIELDS(c, subtitlesData);
    }
    std::vector<SubtitleData> subtitlesData;
};

// Writes what is said in a film, which is the clip that the ClipPlayer on its object plays.
class VideoSubtitles : public Component {
public:
    static void Describe(ClassInfo<VideoSubtitles>& c);
    void ShowSubtitle(const std::string& subtitleText);
    void HideSubtitle();
    void OnFrame() override;
    void OnDestroyed() override { labelAnimation.Kill(); }

    bool showSubtitles = false;
    Ref<SubtitlesSO> subtitles;

private:
    Ref<engine::Text> subtitleLabel;
    double lastTime = -1; // up to which all lines were shown
    int lines = 0;
    engine::Tween labelAnimation;
};
