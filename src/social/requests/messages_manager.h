#pragma once

// Fetches what other players have sent. So far there is nobody to ask.
namespace MessagesManager {
inline void UpdateMessagesCount(int count) {} // so many wait at the server
} // namespace MessagesManager
