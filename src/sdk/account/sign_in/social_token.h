/*
 * Carries the outcome of a social login as one value: a status, a token and an error code. The
 * Create functions fill in only the parts that belong to a status: a success has the token, a
 * social SDK error has the code, and the other outcomes leave the token empty and the code at 0.
 * Code that waits on a SocialTokenPromise gets the result this way.
 */
#pragma once
#include "sdk/requests/promise.h"

#include <string>

namespace QuillonSDK {

enum class SocialTokenResponseStatus { Success, Canceled, SocialSdkError, NetworkError, InternalSdkError };

// What became of asking a social login who the player is.
struct ISocialTokenResponse {
    virtual ~ISocialTokenResponse() = default;
    virtual SocialTokenResponseStatus GetStatus() const = 0;
    virtual const std::string& GetToken() const = 0;
    virtual int64_t GetErrorCode() const = 0;
};

struct SocialTokenResponse : ISocialTokenResponse {
    // A response made without arguments reads as a success with an empty token.
    SocialTokenResponseStatus status = SocialTokenResponseStatus::Success;
    std::string token;
    int64_t errorCode = 0;

    SocialTokenResponse() = default;
    explicit SocialTokenResponse(SocialTokenResponseStatus status, std::string token = {}, int64_t errorCode = 0)
        : status(status), token(std::move(token)), errorCode(errorCode) {}
    SocialTokenResponseStatus GetStatus() const override { return status; }
    // The reference points into this response, so it must not be kept longer than the response.
    const std::string& GetToken() const override { return token; }
    int64_t GetErrorCode() const override { return errorCode; }

    using Status = SocialTokenResponseStatus;
    static SocialTokenResponse CreateSuccessfulResponse(std::string token) {
        return SocialTokenResponse(Status::Success, std::move(token));
    }
    static SocialTokenResponse CreateCanceledResponse() { return SocialTokenResponse(Status::Canceled); }
    static SocialTokenResponse CreateSocialSdkErrorResponse(int64_t errorCode) {
        return SocialTokenResponse(Status::SocialSdkError, {}, errorCode);
    }
    static SocialTokenResponse CreateNetworkErrorResponse() { return SocialTokenResponse(Status::NetworkError); }
    static SocialTokenResponse CreateInternalSdkErrorResponse() {
        return SocialTokenResponse(Status::InternalSdkError);
    }
};

using SocialTokenPromise = Promise<SocialTokenResponse>;

} // namespace QuillonSDK
