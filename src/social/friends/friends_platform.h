#pragma once
#include "prelude.h"

enum class InvitationType { MainScene };

// The player's friends in the social network. So far it can't be reached.
namespace SocialController {
inline void TryOpenInviteFriends(InvitationType type) {}
} // namespace SocialController
