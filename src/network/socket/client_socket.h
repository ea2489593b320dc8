#pragma once
#include "prelude.h"

#include <deque>
#include <mutex>
#include <thread>

// Watches what a ClientSocket does, for whoever looks for a fault.
class ProtocolHandler {
public:
    enum class NetworkMsgEnum { CONNECTED, DISCONNECTED, MSG_RECEIVED, CONNECT_FAILED };
    virtual ~ProtocolHandler() = default;
    virtual void OnProtocolMessage(NetworkMsgEnum msgEnum, int serviceId, const std::string& payload);
    virtual void HandlePendingProtocolMessages(); // the oldest one goes to the log

private:
    struct NetworkMessage {
        NetworkMsgEnum msgEnum;
        int serviceId;
        std::string payload;
    };
    std::deque<NetworkMessage> pendingReceivedMessagesQueue;
};

// Exchanges messages with a server over a connection that it opens when there is something to say and closes when
// everything is answered. One message and its reply at a time, each behind its length and its id. A thread of its own
// moves the bytes; all callbacks come from HandlePendingIncomingMessages.
class ClientSocket {
public:
    using Reply = Action<int, const std::string&>; // the answer's id and bytes

    ClientSocket(std::string ip, int port, bool verbose, Action<> sessionExpiredHandler);
    ~ClientSocket(); // what waits is never sent

    // `failureAction` runs in place of the reply when the connection broke in between. When there was none at all the
    // message waits for the next one that is sent.
    void SendMessage(int serviceId, std::string payload, Reply action = {}, Action<> failureAction = {});
    // Call it in every frame: it delivers one reply at most.
    void HandlePendingIncomingMessages();

    void SetProtocolHandler(Shared<ProtocolHandler> value) { handler = std::move(value); }
    const std::string& GetIp() const { return ip; }
    int GetPort() const { return port; }
    bool IsConnected() const { return isConnected; }
    double GetLastNetworkEventTime() const { return lastNetworkEventTime; } // of the last message; -1 before it

    static constexpr uint32_t LargestMessage = 1 << 20;
    static constexpr int SESSION_EXPIRED = 10;

private:
    using Happened = ProtocolHandler::NetworkMsgEnum;
    struct Outgoing {
        int number; // of the callbacks that wait for it
        int serviceId;
        std::string payload;
    };
    struct Incoming {
        Happened what;
        int number = 0, serviceId = 0;
        std::string payload;
    };
    struct Waiting {
        Reply action;
        Action<> failureAction;
    };

    // ---- On the worker
    void Work();
    bool Connect();
    bool Exchange(const Outgoing& message);
    bool Read(void* into, size_t size);
    std::optional<Outgoing> TakeNext();
    void Tell(Incoming event);

    const std::string ip;
    const int port;
    const bool verbose; // tells the log of each message
    const Action<> sessionExpiredHandler;
    Shared<ProtocolHandler> handler;
    double lastNetworkEventTime = -1;
    int lastNumber = 0;
    std::unordered_map<int, Waiting> waiting;

    std::thread worker;
    std::atomic<bool> isConnected = false;
    std::mutex lock; // of all below
    std::deque<Outgoing> outgoing;
    std::deque<Incoming> incoming;
    int socket = -1;
    bool isWorking = false, mustStop = false;
};
