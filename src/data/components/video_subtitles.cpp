/*
 * Each frame compares the film's clock with that of the previous frame and puts up the line whose
 * moment lies between the two. Showing and hiding work on one label through one tween, so each
 * kills the running fade before it goes on.
 */
#include "data/components/video_subtitles.h"

#include "engine/animation/clip_player.h"
#include "engine/ui/text.h"

void VideoSubtitles::Describe(ClassInfo<VideoSubtitles>& c) {
    c.Base<Component>();
    c.Needs<engine::ClipPlayer>();
    FIELDS(c, showSubtitles, subtitles, subtitleLabel);
}

// All that has come due since the last frame; of several lines the last is read.
void VideoSubtitles::OnFrame() {
    const auto film = Get<engine::ClipPlayer>();
    if (!showSubtitles || !subtitles || !film->IsPlaying()) return;
    const double now = film->Time(), before = std::exchange(lastTime, now);
    const SubtitleData* due = nullptr;
    // With before = 4.9 and now = 5.1, a line at 5.0 is due. After a jump backwards, each line up
    // to now counts.
    for (const SubtitleData& line : subtitles->subtitlesData)
        if (line.time <= now && (line.time > before || now < before)) due = &line;
    if (!due) return;
    ShowSubtitle(due->text);
    // The timer hides the label only if no newer line has raised the counter since.
    CallLater(due->aliveTime, [this, line = ++lines] {
        if (line == lines) HideSubtitle();
    });
}

void VideoSubtitles::ShowSubtitle(const std::string& subtitleText) {
    labelAnimation.Kill();
    if (subtitleLabel->GetText().empty()) {
        subtitleLabel->SetAlpha(0);
        labelAnimation = engine::Tween::Fade(subtitleLabel, 1, 1);
    } else {
        subtitleLabel->SetColor({});
    }
    subtitleLabel->SetText(subtitleText);
}

void VideoSubtitles::HideSubtitle() {
    labelAnimation.Kill();
    // The text stays until the fade has ended; until then ShowSubtitle finds it non-empty and
    // swaps the words without fading in.
    labelAnimation = engine::Tween::Fade(subtitleLabel, 0, 1).Then(this, [this] { subtitleLabel->SetText({}); });
}
