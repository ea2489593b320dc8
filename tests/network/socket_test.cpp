/*
 * Tests the socket client against a small server on this machine that speaks the same frames. A
 * message goes out with callbacks for its reply and its failure; replies wait until the game's
 * frame handles them, so the tests run frames until enough has been heard. The first test looks at
 * order, size, expiry and lost connections in the bare socket, the second at the way from the main
 * server to an account, a new login and a sign of life after long silence.
 */
#include "engine/files/preferences.h"
#include "network/socket/server_comm.h"
#include "support/game_test.h"
#include "support/local_server.h"

#include <latch>
#include <mutex>
#include <network/socket/messages.pb.h>

namespace {

using namespace Tolvane::protocol;

// The server of the socket client, for one test: answers each message by the same definitions.
class Peer {
public:
    // Answers with the reply's id and bytes; an id of 0 closes the connection.
    using Answer = std::function<std::pair<int, std::string>(int id, const std::string& message)>;
    explicit Peer(Answer answer) : answer(std::move(answer)) {}

    int Port() const { return listener.port; }
    std::atomic<int> connections = 0;

private:
    void Serve(int client) {
        ++connections;
        // Four bytes of length, the lowest first, then two for the id. The length counts the id
        // but not itself.
        uint8_t h[6];
        while (::recv(client, h, 6, MSG_WAITALL) == 6) {
            // Three of the four length bytes are read, enough for messages of up to 16 megabytes.
            // The 2 taken off is the id, which is already in h.
            std::string message((h[0] | h[1] << 8 | h[2] << 16) - 2, 0);
            // A message may be an id and nothing more, and then there is nothing left to receive.
            if (!message.empty()) ::recv(client, message.data(), message.size(), MSG_WAITALL);
            const auto [id, reply] = answer(h[4] | h[5] << 8, message);
            if (id == 0) break;
            // The same frame on the way back: "a!" with id 2 becomes 04 00 00 00, 02 00 and the
            // two letters.
            const uint32_t length = uint32_t(reply.size()) + 2;
            std::string frame;
            for (int i = 0; i < 4; ++i) frame += char(length >> 8 * i);
            frame += char(id);
            frame += char(id >> 8);
            frame += reply;
            ::send(client, frame.data(), frame.size(), MSG_NOSIGNAL);
        }
    }

    const Answer answer;
    // Declared last, so that the answer and the counter exist before a client can be served.
    LocalListener listener{[this](int client) { Serve(client); }};
};

} // namespace

TEST_F(GameTest, AMessageWaitsItsTurnAndGetsItsOwnAnswer) {
    std::latch allSent(1); // before the first answer; else each message might find a connection of its own
    Peer peer([&](int id, const std::string& message) -> std::pair<int, std::string> {
        allSent.wait();
        if (id == 99) return {0, ""};
        return {id + 1, message + "!"};
    });
    // All callbacks write into one string, so their order is tested along with their content.
    std::string heard;
    ClientSocket socket("127.0.0.1", peer.Port(), false, [&] { heard += "expired "; });
    const ClientSocket::Reply tell([&](int id, const std::string& text) { heard += std::to_string(id) + text + " "; });
    const auto send = [&](int id, const std::string& text) {
        socket.SendMessage(id, text, tell, [&heard, id] { heard += "failed" + std::to_string(id) + " "; });
    };
    // Waits for the length and then compares the text, so a wrong answer shows up as a difference.
    // Taking the string out leaves it empty for the next round.
    const auto hear = [&](const std::string& expected) {
        FramesUntil([&] {
            socket.HandlePendingIncomingMessages();
            return heard.size() >= expected.size();
        });
        EXPECT_EQ(std::exchange(heard, {}), expected);
    };
    send(1, "a");
    send(3, "");
    // Longer than 65,535 bytes, so the third byte of the length is needed as well.
    send(5, std::string(100'000, 'x'));
    allSent.count_down();
    hear("2a! 4! 6" + std::string(100'000, 'x') + "! ");
    // All three messages shared one connection, so none of them overtook another.
    EXPECT_EQ(peer.connections, 1);
    send(9, "");
    // The reply to 9 has the id 10, which says that the session has ended. It goes to the expiry
    // callback and not to the message's own.
    hear("expired ");
    send(99, "");
    // The server closes without a reply, so the message's failure callback has to speak up.
    hear("failed99 ");
    for (int i = 0; i < 200; ++i) { // also while the connection is just being closed
        send(1, "b");
        hear("2b! ");
    }
}

TEST_F(GameTest, TheSocketClientFindsItsServerAndStaysKnown) {
    std::mutex lock;
    std::vector<int> asked;
    // The peer's answer names the peer's own port, which is known once the peer exists. It is
    // filled in before the client starts.
    int port = 0;
    Peer peer([&](int id, const std::string& message) -> std::pair<int, std::string> {
        std::lock_guard guard(lock);
        asked.push_back(id);
        LoginResponse login;
        login.set_userid(12);
        login.set_sessionid(34);
        login.set_level(5);
        switch (id) {
        case ProtocolMessagesIds::GET_GAME_SERVER_INFO_REQUEST: {
            GetGameServerInfoResponse info;
            info.set_ip("127.0.0.1");
            info.set_port(port);
            return {2, info.SerializeAsString()};
        }
        case ProtocolMessagesIds::CREATE_ACCOUNT_REQUEST: {
            CreateAccountResponse created;
            *created.mutable_loginresponse() = login;
            return {5, created.SerializeAsString()};
        }
        case ProtocolMessagesIds::LOGIN_REQUEST:
            return {7, login.SerializeAsString()};
        case ProtocolMessagesIds::LEVEL_END_REQUEST: {
            LevelEndRequest end;
            EXPECT_TRUE(end.ParseFromString(message));
            // 12 * 100 + 34: the user and session from the login come back with the level's end.
            EXPECT_EQ(end.userid() * 100 + end.sessionid(), 1234);
            return {10, ""}; // the session has ended
        }
        default:
            return {id + 1, ""};
        }
    });
    port = peer.Port();
    // Takes the list out under the lock, so each check sees the messages since the one before.
    const auto wait = [&](size_t count) {
        FramesUntil([&] {
            std::lock_guard guard(lock);
            return asked.size() >= count;
        });
        std::lock_guard guard(lock);
        return std::exchange(asked, {});
    };
    const Ref<ServerComm> client = ServerComm::CreateInstance(true);
    client->mainServerPort = peer.Port();
    // Nobody is logged in yet, so there is nothing to report.
    EXPECT_FALSE(client->OnUserActive());
    int level = 0;
    client->Init(1, "phone", 3, "en", {},
                 [&](bool good, int itsLevel, int, int, int, int, int) { level = good ? itsLevel : -1; });
    ASSERT_TRUE(FramesUntil([&] { return level != 0; }));
    EXPECT_EQ(level, 5);
    // First the main server is asked where the game server is, then an account is made there, as
    // none is stored. Its reply contains the login, so no login request follows.
    EXPECT_EQ(wait(2), (std::vector<int>{1, 4}));
    EXPECT_EQ(engine::Preferences::GetInt("SC_userId"), 12);
    EXPECT_TRUE(client->OnLevelEnd(3, true, 2, 60));
    // The reply 10 to the level's end has closed the session, and the client logs in with the
    // stored account by itself.
    EXPECT_EQ(wait(2), (std::vector<int>{17, 6})); // and logs in again
    Frame(2400);                                   // 240 seconds without a word
    EXPECT_EQ(wait(1), std::vector<int>{30});
}
