/*
 * Runs a small HTTP server on the loopback address. LocalListener accepts connections on one
 * thread and gives each a thread of its own; LocalServer reads one request there, calls `answer`,
 * sends the reply, and the listener closes the connection. Several answers may run at once, so
 * whatever they share with the test needs its own guard.
 */
#pragma once
#include <atomic>
#include <functional>
#include <netinet/in.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// Listens on this machine for one test. `serve` gets each connection, on a thread of its own.
class LocalListener {
public:
    explicit LocalListener(std::function<void(int connection)> serve) : serve(std::move(serve)) {
        listener = ::socket(AF_INET, SOCK_STREAM, 0);
        // The port stays zero, which lets the system pick a free one; getsockname then tells which
        // it was.
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(listener, 64);
        ::getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        accepting = std::thread([this] { Accept(); });
    }
    // The shutdown makes the waiting accept fail, which ends the loop. That thread is joined first
    // because it is the one that adds to `serving`. Each `serve` must return, or the joins wait
    // for it.
    ~LocalListener() {
        ::shutdown(listener, SHUT_RDWR);
        accepting.join();
        for (std::thread& t : serving) t.join();
        ::close(listener);
    }
    LocalListener(const LocalListener&) = delete;

    int port = 0;

private:
    void Accept() {
        for (int connection; (connection = ::accept(listener, nullptr, nullptr)) >= 0;)
            serving.emplace_back([this, connection] {
                serve(connection);
                ::close(connection);
            });
    }

    std::function<void(int)> serve;
    int listener = -1;
    std::thread accepting;
    std::vector<std::thread> serving;
};

// A web server for one test. `answer` gets each whole request as text and returns the whole reply, status line
// included; it runs on the server's threads.
class LocalServer {
public:
    explicit LocalServer(std::function<std::string(const std::string& request)> answer) : answer(std::move(answer)) {}

    std::string Address() const { return "127.0.0.1:" + std::to_string(listener.port); }
    std::string Url(const std::string& path = "/") const { return "http://" + Address() + path; }

    static std::string Reply(const std::string& body, const std::string& status = "200 OK") {
        return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\n\r\n" + body;
    }

private:
    void Serve(int client) {
        std::string request;
        char part[4096];
        // The body begins 4 bytes after `end`. With `end` at 40 and a length of 5, the request is
        // whole at 49 bytes. Without a length among the headers, the blank line ends it.
        const auto whole = [&request] {
            const size_t end = request.find("\r\n\r\n");
            if (end == request.npos) return false;
            const size_t length = request.find("Content-Length: ");
            return request.size() - end - 4 >= (length < end ? std::stoul(request.substr(length + 16)) : 0);
        };
        while (!whole()) {
            const ssize_t n = ::recv(client, part, sizeof part, 0);
            // The client left or the read failed before the request was whole, so `answer` isn't
            // called.
            if (n <= 0) return;
            request.append(part, size_t(n));
        }
        const std::string reply = answer(request);
        ::send(client, reply.data(), reply.size(), MSG_NOSIGNAL);
    }

    const std::function<std::string(const std::string&)> answer;
    // Declared after `answer`, since connections may come as soon as it exists. It is also
    // destroyed first, which joins the threads while `answer` is still there.
    LocalListener listener{[this](int client) { Serve(client); }};
};
