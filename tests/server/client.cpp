#include "client.h"

#include <algorithm>
#include <csignal>
#include <curl/curl.h>
#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <sys/wait.h>
#include <unistd.h>

Client::Client(std::string u, std::string k) : url(std::move(u)), key(std::move(k)), handle(curl_easy_init()) {}
Client::~Client() { curl_easy_cleanup(handle); }

Client::Answer Client::Send(const std::string& address, const std::string& body, Headers headers, const char* verb) {
    Answer answer;
    curl_easy_reset(handle);
    const std::string whole = url + address;
    curl_easy_setopt(handle, CURLOPT_URL, whole.c_str());
    curl_easy_setopt(handle, CURLOPT_PATH_AS_IS, 1L);
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "*");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT, 60L);
    curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, verb);
    if (verb != std::string_view("GET")) {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, body.data());
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE, long(body.size()));
    }
    curl_slist* list = curl_slist_append(nullptr, "Expect:");
    if (std::none_of(headers.begin(), headers.end(), [](const auto& h) { return h.starts_with("Content-Type"); }))
        list = curl_slist_append(list, "Content-Type:");
    for (const std::string& header : headers) list = curl_slist_append(list, header.c_str());
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, list);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &answer.body);
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* to) {
            static_cast<std::string*>(to)->append(data, size * count);
            return size * count;
        });
    if (curl_easy_perform(handle) == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        answer.status = int(status);
    }
    curl_slist_free_all(list);
    return answer;
}

std::string Signature(std::string_view body, std::string_view key) {
    unsigned char digest[EVP_MAX_MD_SIZE], text[64];
    unsigned size = 0;
    HMAC(EVP_sha1(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(body.data()), body.size(),
         digest, &size);
    EVP_EncodeBlock(text, digest, int(size));
    return std::string("X-Signature: ") + reinterpret_cast<char*>(text);
}

ValleyProcess::ValleyProcess(const char* program, const std::string& folder) {
    int out[2];
    if (::pipe2(out, O_CLOEXEC) != 0) return;
    const std::string log = folder + "/valley.log";
    const char* const database = std::getenv("VALLEY_DATABASE");
    id = ::fork();
    if (id == 0) {
        ::dup2(out[1], STDOUT_FILENO);
        ::dup2(::open(log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
        ::execl(program, "valley", "--data", folder.c_str(), "--port", "0", database ? "--database" : nullptr, database,
                nullptr);
        ::_exit(127);
    }
    ::close(out[1]);
    std::string line;
    for (char c; ::read(out[0], &c, 1) == 1 && c != '\n';) line += c;
    ::close(out[0]);
    if (const size_t at = line.find("http"); at != line.npos) url = line.substr(at);
}

void ValleyProcess::End(int signal) {
    ::kill(id, signal);
    ::waitpid(id, nullptr, 0);
}
