/*
 * Takes a new team through the steps of a Claim: Ask sends it to the server, Pay takes the coins,
 * and OnSafe tells the teams controller.
 */
#include "social/teams/founding.h"

#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/claims/server_answer.h"
#include "economy/currency/cross_currency_manager.h"
#include "social/teams/teams_controller.h"

namespace Teams {

void TeamFounding::Ask(Action<Answer> answer) {
    Network::TeamsGameServerInterface().CreateTeam(
        team, [answer](const GameServerResponse<>& reply) { answer(AnswerOf(reply)); });
}

void TeamFounding::Pay() {
    // Spending stands first in the condition, so it happens with or without DebugMode, which
    // decides just the logging.
    if (!Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(price, false, true) &&
        ResourceManager::GetGeneralSettings()->DebugMode)
        Log::Error("Team created but coins does not spent");
}

void TeamFounding::OnSafe() { Game()->TeamsController()->OnTeamCreated(); }

} // namespace Teams
