/*
 * Plays the social network for tests in two phases: the game's calls record what was asked and
 * queue an answer, and deliver() runs the queue in order. An answer is worked out when it is
 * delivered, not when it was asked for. A test can therefore change loginResult, loggedIn,
 * graphError or the friends between the two. The queued answers use this object, which owns the
 * queue and so outlives them.
 */
#pragma once

#include "device/SocialPlatform.h"

#include <deque>
#include <functional>

namespace device {

/// A social network with one account. Logins, graph requests and shares wait until the test calls deliver():
///
///     device.social = social = make<ScriptedSocialPlatform>();
///     social->addFriend("42", "Amy", "Green");
///     SocialManager::instance()->login(onSuccess, onFailure);
///     social->deliver();
class ScriptedSocialPlatform : public SocialPlatform {
public:
    // What the player and the platform answer.
    std::string accountId = "1001";
    // A test may set this directly to begin logged in, without a login to deliver.
    bool loggedIn = false;
    LoginResult loginResult = LoginResult::success;
    std::vector<std::string> declinedPermissions;
    std::optional<std::string> graphError;

    // What the game asked for.
    std::vector<std::string> askedPermissions = {"public_profile", "user_friends"}; ///< In the latest login.
    // Recorded when asked, so a request stands here even if its answer is never delivered or is an
    // error.
    std::vector<GraphRequest> graphRequests;
    std::vector<std::string> sharedLinks;
    std::vector<Image> sharedPictures;

    void addFriend(const std::string& id, const std::string& firstName, const std::string& lastName)
    {
        // addFriend("42", "Amy", "Green") gives the name "Amy Green", and a picture whose address,
        // ending in 42.png, is found at picture.data.url. An id added twice is listed twice.
        const Value picture = Value::record({{"url", concat({"https://social.example/", id, ".png"})}});
        _friends.push(
            Value::record({{"id", id}, {"name", concat({firstName, " ", lastName})}, {"first_name", firstName},
                {"last_name", lastName}, {"picture", Value::record({{"data", picture}})}, {"installed", true}}));
    }
    /// Gives all waiting answers, including those to requests that they cause.
    void deliver()
    {
        while (!_answers.empty()) {
            // Taken out of the queue before it runs, because the answer may itself append to the
            // queue. The loop ends when nothing is left, so an answer that always asks again would
            // keep it running.
            const auto answer = std::move(_answers.front());
            _answers.pop_front();
            answer();
        }
    }

    bool isLoginSupported() const override { return true; }
    bool logIn(const std::vector<std::string>& readPermissions) override
    {
        askedPermissions = readPermissions;
        return later([this] {
            // A login that does not succeed leaves an earlier one in place. The state is set
            // before the event is sent, so listeners already see the new account.
            loggedIn |= loginResult == LoginResult::success;
            loginEnded.send(loginResult);
        });
    }
    void logOut() override { loggedIn = false; }
    bool isLoggedIn() const override { return loggedIn; }
    std::string profileId() const override { return loggedIn ? accountId : ""; }
    std::string accessToken() const override { return loggedIn ? "token of " + accountId : ""; }

    bool requestGraph(const GraphRequest& request, Callback<void(const GraphReply&)> onReply) override
    {
        graphRequests.push_back(request);
        // Copies the path, since the request need not live until the delivery.
        return later([this, path = request.path, onReply] { onReply(replyFor(path)); });
    }

    bool isSharingSupported() const override { return true; }
    bool shareLink(const std::string& address, Callback<> onComplete) override
    {
        sharedLinks.push_back(address);
        return later([onComplete]() mutable { onComplete.callOnce(); });
    }
    bool sharePicture(const Image& picture) override
    {
        // There is no callback to call, so nothing is queued and deliver() has no part in it.
        sharedPictures.push_back(picture);
        return true;
    }

private:
    bool later(std::function<void()> answer)
    {
        // The true that comes back means that the request was accepted, not that it will succeed.
        _answers.push_back(std::move(answer));
        return true;
    }

    GraphReply replyFor(const std::string& path) const
    {
        // A scripted error comes first and answers every path, logged in or not.
        if (graphError || !loggedIn)
            return {.error = graphError.value_or("Not logged in.")};
        if (path == "/me/friends")
            return {.data = _friends.copy()};
        if (path != "/me/permissions")
            return {.error = "Unknown path."};
        Value permissions = Value::list();
        // Lists what the latest login asked for. With "public_profile" and "user_friends" asked
        // and "user_friends" declined, the first is "granted" and the second "declined". A
        // declined name that was not asked for does not appear.
        for (const std::string& name : askedPermissions) {
            const bool isDeclined = std::ranges::count(declinedPermissions, name) > 0;
            permissions.push(Value::record({{"permission", name}, {"status", isDeclined ? "declined" : "granted"}}));
        }
        return {.data = permissions};
    }

    Value _friends = Value::list();
    std::deque<std::function<void()>> _answers;
};

} // namespace device
