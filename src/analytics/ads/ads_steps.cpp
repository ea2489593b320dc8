#include "analytics/ads/ads_steps.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/board/notice_board_window.h"
#include "analytics/ads/board/notice_card.h"
#include "core/game/game_controller.h"
#include "devtools/cheats/asleep.h"
#include "engine/app/journey.h"
#include "engine/text/number.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

static void PutCard(const std::string& how) {
    if (int id = 0; engine::ParseNumber(how, id)) {
        NoticeBoardWindow::nextId = id;
    } else if (how == "shown") {
        NoticeBoard::showCard({{}, {}});
    } else if (how == "none" || how == "some") {
        NoticeBoardWindow::isEmpty = how == "none";
        Game()->Ads()->UpdateAds();
    } else {
        NoticeBoardWindow& card = *NoticeBoardWindow::Current();
        if (how == "read") card.FinishReading();
        card.End(how == "failed");
    }
}

void AddAdsSteps() {
    using engine::Journey;
    Journey::AddStep("card", PutCard);
    Journey::AddQuestion("card", [](const std::string& how) {
        const auto& card = NoticeBoardWindow::Current();
        return card && (how != "read" || card->IsRead());
    });
    Journey::AddNumber("cards", [] { return Save()->Progress()->adsViews; });
    Asleep::Add("A card of the notice-board", [] { PutCard("shown"); });
}
