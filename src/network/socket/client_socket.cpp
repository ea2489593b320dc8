/*
 * Moves messages between the caller's thread and a worker that lives only while there is something
 * to send. SendMessage files the callbacks under a number and queues the bytes; the worker
 * connects, sends one message, waits for its reply and queues what happened.
 * HandlePendingIncomingMessages takes that on the caller's thread and finds the callbacks by the
 * number. Only that thread touches `waiting`, so it needs no lock.
 */
#include "network/socket/client_socket.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

void ProtocolHandler::OnProtocolMessage(NetworkMsgEnum msgEnum, int serviceId, const std::string& payload) {
    pendingReceivedMessagesQueue.push_back({msgEnum, serviceId, payload});
}

void ProtocolHandler::HandlePendingProtocolMessages() {
    if (pendingReceivedMessagesQueue.empty()) return;
    Log::Info("HandlePendingProtocolMessages with serviceId " +
              std::to_string(pendingReceivedMessagesQueue.front().serviceId));
    pendingReceivedMessagesQueue.pop_front();
}

ClientSocket::ClientSocket(std::string ip, int port, bool verbose, Action<> sessionExpiredHandler)
    : ip(std::move(ip)), port(port), verbose(verbose), sessionExpiredHandler(std::move(sessionExpiredHandler)) {}

ClientSocket::~ClientSocket() {
    {
        std::lock_guard guard(lock);
        mustStop = true;
        if (socket >= 0) ::shutdown(socket, SHUT_RDWR); // a read that waits ends
    }
    // Joined without the lock, as the worker takes it to finish.
    if (worker.joinable()) worker.join();
}

void ClientSocket::SendMessage(int serviceId, std::string payload, Reply action, Action<> failureAction) {
    if (verbose) Log::Info("ClientSocket: SendMessage: " + std::to_string(serviceId));
    lastNetworkEventTime = Clock::UnscaledNow();
    // Numbers start at 1, so the 0 of an event about the connection itself finds no callbacks.
    waiting[++lastNumber] = {std::move(action), std::move(failureAction)};
    {
        std::lock_guard guard(lock);
        outgoing.push_back({lastNumber, serviceId, std::move(payload)});
        // TakeNext clears this flag under the same lock under which it finds the queue empty, so
        // no message is left between two workers.
        if (std::exchange(isWorking, true)) return; // the worker looks for more before it ends
    }
    // A thread that has ended still has to be joined: assigning to a joinable one ends the
    // program. This also waits until the old socket is closed.
    if (worker.joinable()) worker.join(); // it has ended already
    worker = std::thread([this] { Work(); });
}

void ClientSocket::HandlePendingIncomingMessages() {
    bool isAnswered = false;
    while (!isAnswered) {
        Incoming event;
        {
            // Held only to take the event, since a callback may call SendMessage, which locks it
            // too.
            std::lock_guard guard(lock);
            if (incoming.empty()) return;
            event = std::move(incoming.front());
            incoming.pop_front();
        }
        if (handler) handler->OnProtocolMessage(event.what, event.serviceId, event.payload);
        const auto found = waiting.find(event.number);
        // Copied and erased before the call, because a callback that sends adds to `waiting`.
        const Waiting callbacks = found == waiting.end() ? Waiting() : found->second;
        waiting.erase(event.number);
        isAnswered = event.what == Happened::MSG_RECEIVED;
        if (event.what == Happened::DISCONNECTED)
            callbacks.failureAction();
        else if (isAnswered && event.serviceId == SESSION_EXPIRED)
            sessionExpiredHandler();
        else if (isAnswered)
            callbacks.action(event.serviceId, event.payload);
    }
}

// ---- On the worker

void ClientSocket::Work() {
    const bool isThere = Connect();
    Tell({isThere ? Happened::CONNECTED : Happened::CONNECT_FAILED});
    isConnected = isThere;
    bool isBroken = !isThere;
    while (!isBroken) {
        const std::optional<Outgoing> message = TakeNext();
        if (!message) break;
        isBroken = !Exchange(*message);
        if (isBroken) Tell({Happened::DISCONNECTED, message->number, message->serviceId});
    }
    isConnected = false;
    std::lock_guard guard(lock);
    if (socket >= 0) ::close(std::exchange(socket, -1));
    if (isBroken) isWorking = false; // else that was said when nothing was left, and the next worker may be at it
}

bool ClientSocket::Connect() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    if (::inet_pton(AF_INET, ip.c_str(), &address.sin_addr) != 1) return false;
    const int made = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    {
        std::lock_guard guard(lock);
        // Stored before connecting, so that the destructor can reach it and Work closes it even
        // after a failure.
        socket = made;
        if (mustStop) return false;
    }
    return made >= 0 && ::connect(made, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
}

// None: everything is answered, and whoever sends next starts anew.
std::optional<ClientSocket::Outgoing> ClientSocket::TakeNext() {
    std::lock_guard guard(lock);
    if (outgoing.empty() || mustStop) {
        isWorking = false;
        return {};
    }
    Outgoing next = std::move(outgoing.front());
    outgoing.pop_front();
    return next;
}

bool ClientSocket::Exchange(const Outgoing& message) {
    // Little-endian: the length of all that follows it, the id, and the message.
    const auto put = [](std::string& to, uint32_t value, int bytes) {
        for (; bytes > 0; --bytes, value >>= 8) to += char(value);
    };
    // A payload of 3 bytes with the id 10 becomes 05 00 00 00, 0A 00, and the 3 bytes.
    std::string frame;
    put(frame, uint32_t(message.payload.size() + 2), 4);
    put(frame, uint32_t(message.serviceId), 2);
    frame += message.payload;
    // Without MSG_NOSIGNAL, writing to a connection that the server has closed would raise SIGPIPE
    // and end the program.
    if (::send(socket, frame.data(), frame.size(), MSG_NOSIGNAL) != ssize_t(frame.size())) return false;

    uint8_t header[6];
    if (!Read(header, sizeof header)) return false;
    const uint32_t length = header[0] | header[1] << 8 | header[2] << 16 | uint32_t(header[3]) << 24;
    // The length includes the id's 2 bytes, so anything smaller would wrap around in the
    // subtraction below. The upper bound comes before the memory is allocated.
    if (length < 2 || length > LargestMessage) return false;
    std::string payload(length - 2, '\0');
    if (!Read(payload.data(), payload.size())) return false;
    Tell({Happened::MSG_RECEIVED, message.number, header[4] | header[5] << 8, std::move(payload)});
    return true;
}

bool ClientSocket::Read(void* into, size_t size) {
    // MSG_WAITALL waits for the full size; a smaller count, as when the other side closes, means a
    // broken exchange.
    return size == 0 || ::recv(socket, into, size, MSG_WAITALL) == ssize_t(size);
}

void ClientSocket::Tell(Incoming event) {
    std::lock_guard guard(lock);
    incoming.push_back(std::move(event));
}
