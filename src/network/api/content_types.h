#pragma once
#include "network/api/game_server_requests.h"

// How bodies and replies are written. Both walk the class table, so they serve records of every type.
class IGameServerContentType {
public:
    virtual ~IGameServerContentType() = default;
    virtual const char* GetContentTypeHeader() const = 0;                                   // null: none is sent
    virtual std::string GetBytes(const engine::Type& type, const void* postData) const = 0; // null: no body object
    virtual std::string GetResponseString(const std::string& reply) const = 0;
    // `data` is a Shared of what is expected. Throws FormatError.
    virtual void GetResponse(const std::string& reply, ResponseEnvelope& envelope, const engine::Type& type,
                             void* data) const = 0;
};

// A text is sent as it is.
class JsonContentType : public IGameServerContentType {
public:
    const char* GetContentTypeHeader() const override { return nullptr; }
    std::string GetBytes(const engine::Type& type, const void* postData) const override;
    std::string GetResponseString(const std::string& reply) const override { return reply; }
    void GetResponse(const std::string& reply, ResponseEnvelope& envelope, const engine::Type& type,
                     void* data) const override;
};

class MsgPackContentType : public IGameServerContentType {
public:
    const char* GetContentTypeHeader() const override { return "application/msgpack"; }
    std::string GetBytes(const engine::Type& type, const void* postData) const override;
    std::string GetResponseString(const std::string&) const override { return "BINARY"; }
    void GetResponse(const std::string& reply, ResponseEnvelope& envelope, const engine::Type& type,
                     void* data) const override;
};
