/*
 * Asks a running valley over HTTP what the game would ask it, and checks who is let in, who is
 * kept out and what is kept of players' events. Letters aren't sent: the mail option writes their
 * digits into a map, from which the tests read them like the owner of the address. Time is the
 * number now, which tests move on to get past waiting times. ValleyTest::Ask looks into the
 * database itself, or changes it to what the valley should be able to bear. Most sign-ins go the
 * same way: init for a guest, auth for a letter, code for the account.
 */
#include "server/host/questions.h"
#include "valley_test.h"

#include <cmath>
#include <map>
#include <openssl/evp.h>
#include <sstream>

// The maker's accounts, as the game asks for them.
struct AccountsTest : ValleyTest {
    AccountsTest() {
        options.mail = [this](const std::string& address, const std::string& digits, const std::string&,
                              const std::string& host, const auto&...) {
            letters[address] = digits;
            named[address] = host;
        };
        options.vouch = [](const std::string& token) -> std::optional<server::Options::Person> {
            // "real 77" is the person 77; anything without that beginning is nobody.
            if (!token.starts_with("real ")) return {};
            return server::Options::Person{token.substr(5), "Ann"};
        };
        // The options have to be set before the valley starts with them, and the client needs the
        // address of the valley that runs now.
        Restart();
        client.emplace(valley->Url());
    }
    Json Ask(const std::string& method, Json body) {
        if (!body.contains("app")) body["app"] = 71;
        const auto answer = client->Send("account/v1/" + method, body.dump());
        // Holds for each answer that goes through here: an error status comes with a code, and a
        // code with an error status.
        EXPECT_EQ(answer.status >= 400, answer.Data().contains("code")) << answer.body;
        return answer.Data();
    }
    // 0 stands for an answer without a code, which is a success.
    int Code(const std::string& method, Json body) { return Ask(method, std::move(body)).value("code", 0); }
    Json Guest() { return Ask("init", {{"id", "device"}, {"f", true}}); }
    // A new address turns the guest into the account.
    Json Register(const Json& guest, const std::string& email) {
        const Json asked = Ask("auth", {{"email", email}, {"tk", guest["tk"]}});
        // The letter has been caught by the time auth answers. The map's keys are addresses in
        // small letters, so email must be written that way here.
        return Ask("code", {{"req", asked["req"]}, {"code", std::stoi(letters[email])}});
    }

    std::map<std::string, std::string> letters; // the last one to each address
    std::map<std::string, std::string> named;   // and the valley in it
    std::optional<Client> client;
};

TEST_F(AccountsTest, EverybodyIsSomebody) {
    const Json first = Guest(), second = Guest();
    EXPECT_NE(first["id"], second["id"]); // a device's id is no secret
    EXPECT_EQ(first["on"], false);
    EXPECT_EQ(first["apps"][0]["id"], 71);
    EXPECT_EQ(first["cdate"], int64_t(now));
    const Json again = Ask("init", {{"tk", first["tk"]}, {"f", true}});
    EXPECT_EQ(again["id"], first["id"]);
    EXPECT_EQ(again["tk"], first["tk"]);
    EXPECT_NE(Ask("init", {{"tk", "unknown"}})["id"], first["id"]);
    EXPECT_EQ(Code("init", {{"app", 5}}), 5);
    ValleyTest::Ask("update tokens set account = 0"); // as a damaged disk may
    // The token is known but leads to no account; the answer must still be somebody, and not the
    // account 0.
    EXPECT_NE(Ask("init", {{"tk", first["tk"]}})["id"], 0);
    EXPECT_EQ(Code("me", {{"tk", "unknown"}}), 7);
    // The table is searched for the token as the game holds it, and must not have it in that form.
    EXPECT_TRUE(ValleyTest::Ask("select hash from tokens where hash = $1", {first["tk"].get<std::string>()}).empty());
}

// Whoever asks for somebody else's address could make his own game know the valley by any words.
TEST_F(AccountsTest, ALetterNamesTheValleyAsItsReaderKnowsIt) {
    const Json guest = Guest();
    // Logging in with the guest's token ties a garden to the guest, who becomes ann@home only when
    // the code is entered. That is why the first letter can't name a valley yet and the second
    // can, though a stranger asked for it.
    const Player ann(*this, {{"quillon", guest["tk"]}});
    ValleyTest::Ask("update players set host = 'valley.example'");
    Register(guest, "ann@home");
    EXPECT_EQ(named["ann@home"], "") << "she has no garden here yet";
    Ask("auth", {{"email", "ann@home"}, {"tk", Guest()["tk"]}});
    EXPECT_EQ(named["ann@home"], "valley.example");
}

TEST_F(AccountsTest, ACodeOpensTheAccountOfItsAddress) {
    const Json guest = Guest();
    EXPECT_EQ(Code("auth", {{"email", "nobody"}}), 1);
    const Json asked = Ask("auth", {{"email", "Ann@Home"}, {"tk", guest["tk"]}});
    const Json body{{"req", asked["req"]}, {"code", std::stoi(letters["ann@home"])}};
    EXPECT_EQ(Ask("auth", {{"email", "ann@home"}, {"tk", guest["tk"]}})["req"], asked["req"]); // its answer was lost
    EXPECT_NE(Ask("auth", {{"email", "ann@home"}})["req"], asked["req"]); // another device has digits of its own
    // A new letter for the same request has to wait; 30 is the answer to whoever asks too soon.
    EXPECT_EQ(Code("resend", {{"req", asked["req"]}}), 30);
    EXPECT_EQ(Code("code", {{"req", asked["req"]}, {"code", 1}}), 3);
    const Json account = Ask("code", body);
    EXPECT_EQ(account["id"], guest["id"]); // garden and all
    EXPECT_EQ(account["email"], "ann@home");
    EXPECT_EQ(Ask("code", body)["id"], guest["id"]); // its answer was lost, too
    EXPECT_EQ(Ask("init", {{"tk", account["tk"]}})["c"], true);
    EXPECT_EQ(Ask("me", {{"tk", account["tk"]}})["email"], "ann@home"); // it may have changed on another device

    // Another device, and somebody who has an account already.
    now += 61;
    // An address that has an account opens that one, whichever guest asks. The next line is the
    // other case: somebody who is signed in and gives a new address gets a second account, and the
    // first keeps its own.
    EXPECT_EQ(Register(Guest(), "ann@home")["id"], account["id"]);
    EXPECT_NE(Register(account, "ben@home")["id"], account["id"]);
}

TEST_F(AccountsTest, CodesCantBeGuessed) {
    const Json asked = Ask("auth", {{"email", "ann@home"}});
    // Five wrong tries use the request up. After them even the right digits bring a 4, where a
    // wrong guess brought a 3.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(Code("code", {{"req", asked["req"]}, {"code", i}}), 3);
    const int right = std::stoi(letters["ann@home"]);
    EXPECT_EQ(Code("code", {{"req", asked["req"]}, {"code", right}}), 4);
    now += 61;
    // The new letter makes the request good again and starts its time anew. After 14 minutes its
    // digits still work, after 16 they don't.
    EXPECT_EQ(Code("resend", {{"req", asked["req"]}}), 0);
    now += 14 * 60;
    EXPECT_EQ(Code("code", {{"req", asked["req"]}, {"code", std::stoi(letters["ann@home"])}}), 0);
    now += 2 * 60;
    EXPECT_EQ(Code("code", {{"req", asked["req"]}, {"code", std::stoi(letters["ann@home"])}}), 4);
    EXPECT_EQ(Code("resend", {{"req", "unknown"}}), 2);
}

TEST_F(AccountsTest, NobodyIsKeptOutByWhoeverKnowsHisAddress) {
    options.limited = true;
    Restart();
    client->url = valley->Url();
    const auto ask = [&](const Json& who) { return Ask("auth", {{"email", "ann@home"}, {"tk", who["tk"]}}); };
    const Json ann = Guest(), other = Guest(), asked = ask(ann);
    const int digits = std::stoi(letters["ann@home"]);
    // Ten letters for the other, each asked for 61 seconds after the one before. That is little
    // more than ten minutes, so Ann's own digits must still be good afterwards.
    for (int minute = 0; minute < 10; ++minute, now += 61) EXPECT_TRUE(ask(other).contains("req"));
    EXPECT_EQ(Ask("code", {{"req", asked["req"]}, {"code", digits}})["id"], ann["id"]);
    EXPECT_TRUE(ask(Guest()).contains("req")) << "nor must she wait for him";

    // But he can neither fill her box nor guess all day.
    int sent = 12;
    // Twelve were sent before: Ann's, ten for the other and one for a new guest. The thirtieth is
    // the last that this place gets for her address; the 100 only keeps the loop from running on
    // if there were no limit.
    for (; sent < 100 && ask(other).contains("req"); ++sent) now += 61;
    EXPECT_EQ(sent, 30);
    // The header gives the request another place of origin, and the letters are counted for each
    // place by itself.
    const Json elsewhere =
        client
            ->Send("account/v1/auth", Json{{"app", 71}, {"email", "ann@home"}, {"tk", ann["tk"]}}.dump(),
                   {"X-Forwarded-For: 10.0.0.1"})
            .Data();
    EXPECT_TRUE(elsewhere.contains("req")) << "elsewhere she gets hers all the same";
}

TEST_F(AccountsTest, HerBoxMayBeFullOfLettersThatOthersAskedFor) {
    const Json ann = Guest(), asked = Ask("auth", {{"email", "ann@home"}, {"tk", ann["tk"]}});
    for (int others = 0; others < 5; ++others, now += 170) {
        Ask("auth", {{"email", "ann@home"}, {"tk", Guest()["tk"]}});
        // She uses her own request with digits from a letter that somebody else's request brought.
        // The last round is 4 * 170 = 680 seconds after hers, so her request hasn't run out by
        // then.
        EXPECT_EQ(Ask("code", {{"req", asked["req"]}, {"code", std::stoi(letters["ann@home"])}})["id"], ann["id"])
            << "she reads the last one";
    }
}

TEST_F(AccountsTest, HoweverManyMachinesGuessTheirChanceIsSmallAndTheOwnerComesIn) {
    options.limited = true;
    Restart();
    client->url = valley->Url();
    const auto from = [&](const std::string& machine, const char* method, Json body) {
        body["app"] = 71;
        // The header makes one client speak for many machines. A reply that is no object becomes
        // an empty one, so that callers can look for keys in it.
        const Json reply =
            client->Send(std::string("account/v1/") + method, body.dump(), {"X-Forwarded-For: " + machine}).Data();
        return reply.is_object() ? reply : Json::object();
    };
    const Json ann = Guest();
    const auto signsIn = [&](const std::string& machine, size_t digits) {
        const Json asked = from(machine, "auth", {{"email", "ann@home"}, {"tk", ann["tk"]}});
        // The valley says how many digits it wants, so the game can ask for as many, and the
        // letter must have the same number. They are read with stoll, since fifteen digits don't
        // fit into an int.
        EXPECT_EQ(asked["digits"], digits);
        EXPECT_EQ(letters["ann@home"].size(), digits);
        const Json reply = from(machine, "code", {{"req", asked["req"]}, {"code", std::stoll(letters["ann@home"])}});
        return reply.value("id", int64_t(0)) == ann["id"];
    };
    // Asked for while nobody has guessed yet, so it has six digits. Further down it shows what
    // becomes of such a request once guessing has begun.
    const Json early = from("10.1.0.1", "auth", {{"email", "ann@home"}});
    const int64_t earlyDigits = std::stoll(letters["ann@home"]);

    double chance = 0;
    const auto guess = [&](const std::string& machine) {
        int guesses = 0;
        for (int letter = 0; letter < 30; ++letter) {
            // Each letter is asked for with another made-up token, as if by another device, so
            // each brings a new request with five guesses of its own.
            const Json asked =
                from(machine, "auth", {{"email", "ann@home"}, {"tk", machine + " " + std::to_string(letter)}});
            if (!asked.contains("req")) break;
            // Codes don't begin with a zero, so d digits make 9 * 10^(d-1) of them. With six
            // digits and two right ones a guess has a chance of 2 / 900,000, and 150 such guesses
            // would already come to 3.3e-4, more than the test allows. So the digits have to grow
            // in number while the guessing goes on.
            for (int i = 1; i <= 5 && from(machine, "code", {{"req", asked["req"]}, {"code", i}}).value("code", 0) == 3;
                 ++i, ++guesses)
                chance += 2 / (9 * std::pow(10, asked["digits"].get<int>() -
                                                    1)); // what came a quarter of an hour ago is right, too
        }
        return guesses;
    };
    EXPECT_GT(guess("10.0.0.0"), 30);
    EXPECT_EQ(from("10.1.0.1", "code", {{"req", early["req"]}, {"code", earlyDigits}})["code"], 4)
        << "six digits aren't enough any more";
    EXPECT_TRUE(signsIn("10.1.0.1", 9)) << "but she only has to ask again";
    for (int machine = 1; machine < 30; ++machine) guess("10.0.0." + std::to_string(machine));
    // Writes 9000 guesses straight into the table instead of making them, with the time in
    // milliseconds as the valley keeps it. Their chance is added below as for nine digits, 2 / 9e8
    // each, which makes 2e-5.
    ValleyTest::Ask("insert into guesses (email, time) with recursive n(i) as (select 1 union all select i + 1 from n "
                    "where i < 9000) "
                    "select 'ann@home', cast($1 as bigint) from n",
                    {int64_t(now * 1000)});
    chance += 9000 * 2 / 9e8;
    EXPECT_GT(guess("10.0.0.200"), 0);
    EXPECT_LT(chance, 1e-4);
    // After so many guesses a letter has fifteen digits, and the owner still comes in with the
    // first one she asks for.
    EXPECT_TRUE(signsIn("10.1.0.2", 15));
    now += 86400;
    EXPECT_TRUE(signsIn("10.1.0.3", 6)) << "the next day is another one";

    // Nor does he write to everybody.
    const std::string place = ValleyTest::Ask("select place from posted order by time desc limit 1").Text();
    // The place is taken from the newest row, so it is written just as the valley writes it. With
    // the letter of the last sign-in these 199 make 200, and the next one from there is refused
    // even to an address that had none.
    for (int i = 0; i < 199; ++i)
        ValleyTest::Ask("insert into posted (email, place, time) values ($1, $2, $3)",
                        {"one" + std::to_string(i), place, int64_t(now * 1000)});
    EXPECT_EQ(from("10.1.0.3", "auth", {{"email", "ben@home"}}).value("code", 0), 30);
    EXPECT_TRUE(from("10.1.0.4", "auth", {{"email", "ben@home"}}).contains("req"));

    // Of the newer addresses anybody gets a network with room for 65,536 homes.
    int sent = 0;
    // The forty addresses differ in their fourth group only, which is behind the first 48 bits.
    // They count as one place, so ten of the letters are refused.
    for (int home = 0; home < 40; ++home)
        sent +=
            from("2001:db8:7:" + std::to_string(home) + "::1", "auth", {{"email", "ann@home"}, {"tk", Guest()["tk"]}})
                .contains("req");
    EXPECT_EQ(sent, 30);
}

TEST_F(AccountsTest, SomebodyNewGetsAGardenOfHisOwnAndTheGuestsStaysHis) {
    const Json child = Guest();
    Player tablet(*this, {{"quillon", child["tk"]}});
    EXPECT_GT(tablet.Save({{"number", 7}}), 0);
    const auto signsIn = [&](const char* email, bool own) {
        // The choice matters only for an address without an account: with own it gets a new one,
        // and without it the guest becomes the account. For father@home both lead to the same.
        const Json asked = Ask("auth", {{"email", email}, {"tk", child["tk"]}, {"own", own}});
        return Ask("code", {{"req", asked["req"]}, {"code", std::stoi(letters[email])}});
    };
    const auto plays = [&](const Json& who) {
        // The same device each time, with its old token and uid; only the account changes. So the
        // garden that opens has to follow from the account and not from the device.
        return Player(*this, {{"token", tablet.token}, {"uid", tablet.id}, {"quillon", who["tk"]}});
    };
    const Json father = signsIn("father@home", true);
    EXPECT_NE(father["id"], child["id"]);
    Player his = plays(father);
    EXPECT_NE(his.id, tablet.id);
    EXPECT_TRUE(his.login["isNewUser"]);

    const Json back = Ask("logout", {{"tk", father["tk"]}, {"guest", child["tk"]}});
    EXPECT_EQ(plays(back).Load().state["number"], 7);
    EXPECT_EQ(signsIn("father@home", false)["id"], father["id"]) << "who has a garden finds it by either door";
    const Json kept = signsIn("child@home", false); // "Keep it safe"
    EXPECT_EQ(kept["id"], child["id"]);
    EXPECT_EQ(plays(kept).id, tablet.id);
}

TEST_F(AccountsTest, ALockedOutDeviceGoesToTheGuestWhoWaitsThere) {
    const Json child = Guest(), tablet = Register(Guest(), "ann@home");
    now += 61;
    const Json phone = Register(Guest(), "ann@home");
    Ask("logout", {{"tk", phone["tk"]}, {"all", true}});
    EXPECT_EQ(Code("logout", {{"tk", tablet["tk"]}}), 7) << "nor does a lost one get a new token for a minute";
    // The game sends the token that was locked out together with that of the guest who was there
    // before. Without the second, as below, the answer is somebody new: neither the child nor the
    // account.
    const Json guest = Ask("init", {{"tk", tablet["tk"]}, {"guest", child["tk"]}});
    EXPECT_EQ(guest["id"], child["id"]);
    EXPECT_EQ(guest["locked"], true) << "so that the game says why";
    const Json nobody = Ask("init", {{"tk", tablet["tk"]}});
    EXPECT_NE(nobody["id"], child["id"]);
    EXPECT_NE(nobody["id"], phone["id"]);
}

TEST_F(AccountsTest, SigningOutEverywhereLocksALostDeviceOut) {
    const Json account = Register(Guest(), "ann@home");
    Player tablet(*this, {{"quillon", account["tk"]}});
    const int64_t date = tablet.Save({{"number", 7}});
    EXPECT_GT(date, 0);
    Ask("facebook-link", {{"fb", "real 77"}, {"tk", account["tk"]}});
    // The sign-in has stopped at the question whether to go on, and its ctk could still be used to
    // finish it. Signing out everywhere must end that as well.
    const Json halfway = Ask("facebook", {{"fb", "real 77"}, {"step", true}}); // the finder had only to say yes
    now += 61;
    const Json asked = Ask("auth", {{"email", "ann@home"}});
    const int read = std::stoi(letters["ann@home"]); // in a letter that lay open there
    const Json phone = Ask("logout", {{"tk", account["tk"]}, {"all", true}});

    EXPECT_EQ(Code("code", {{"req", asked["req"]}, {"code", read}}), 4);
    // A new request has begun for the same address, but the digits read earlier don't count for
    // it: they are merely wrong.
    EXPECT_EQ(Code("code", {{"req", Ask("auth", {{"email", "ann@home"}})["req"]}, {"code", read}}), 3);
    EXPECT_EQ(tablet.Refusal("state.check_v2"), 3);
    EXPECT_EQ(tablet.Save({{"number", 8}}, date), -3);
    EXPECT_EQ(Code("continue", {{"ctk", halfway["ctk"]}}), 7);
    const Json key{{"token", tablet.token}, {"uid", tablet.id}};
    for (const Json& unknown : {account["tk"], Json("of after the copy that was put back")}) {
        const Json open{{"token", tablet.token}, {"uid", tablet.id}, {"quillon", unknown}};
        EXPECT_EQ(tablet.Refusal("link.login_v2", open), 7) << "a game that is open asks who plays there now";
    }
    // The finder has the garden's own token and uid, but comes as a guest or with a word that is
    // no account's token. He gets a new garden instead of hers.
    for (const Json& who : {Json("ORBIS_EDITOR"), Guest()["tk"]}) {
        Json login = key;
        login["quillon"] = who;
        const Player finder(*this, login);
        EXPECT_NE(finder.id, tablet.id) << who;
        EXPECT_TRUE(finder.login["isNewUser"]);
    }
    Json login = key; // she finds the tablet again, and signs in there
    // Of the two tokens that a sign-out answers with, tk is for the guest who plays on and rtk for
    // the account that was left.
    login["quillon"] = phone["rtk"];
    Player found(*this, login);
    EXPECT_EQ(found.id, tablet.id);
    EXPECT_EQ(found.Load().state["number"], 7);
}

TEST_F(AccountsTest, PresentsForFewDontGoToOneWhoMakesUpGuests) {
    options.limited = true;
    Restart();
    client->url = valley->Url();
    const auto presents = [&](const std::string& from) {
        int presents = 0;
        // Five guests from one place try the same code, and three of them get the present. The
        // place is what counts, for each guest is a new one.
        for (int i = 0; i < 5; ++i)
            presents +=
                client
                    ->Send("promo/code", R"({"code": "LANTERN", "use": true})",
                           {"Authorization: Token " + Guest()["tk"].get<std::string>(), "X-Forwarded-For: " + from})
                    .Data()
                    .contains("reward");
        return presents;
    };
    EXPECT_EQ(presents("10.0.0.1"), 3);
    EXPECT_EQ(presents("10.0.0.1"), 0);
    // An old address written in the new form. The two share their first 48 bits, so counted like a
    // network of newer addresses they would have to share three presents.
    EXPECT_EQ(presents("::ffff:10.0.0.2"), 3) << "as some proxies write it";
    EXPECT_EQ(presents("::ffff:10.0.0.3"), 3) << "which is somebody else";
}

TEST_F(AccountsTest, ATokenEndsWithItsSignOut) {
    const Json account = Register(Guest(), "ann@home");
    const Json out = Ask("logout", {{"tk", account["tk"]}, {"id", "device"}});
    EXPECT_NE(out["id"], account["id"]);
    EXPECT_EQ(out["on"], false);
    EXPECT_EQ(Code("me", {{"tk", account["tk"]}}), 7);
    // For a minute a repeated sign-out is answered like the first, in case the game never heard.
    // After 61 seconds the same call gives a 7.
    EXPECT_EQ(Code("logout", {{"tk", account["tk"]}}), 0); // its answer was lost
    EXPECT_EQ(Ask("session", {{"tk", account["tk"]}, {"time", 300}, {"count", 1}})["id"],
              account["id"]); // which ended with it
    EXPECT_EQ(Ask("me", {{"tk", out["rtk"]}, {"f", true}})["id"], account["id"]);
    now += 61;
    EXPECT_EQ(Code("logout", {{"tk", account["tk"]}}), 7);
    // The old token is spent, but it says how it ended: by its own sign-out, so out is set and
    // locked isn't. After a sign-out from another device locked is set.
    const Json guest = Ask("init", {{"tk", account["tk"]}, {"guest", out["tk"]}});
    EXPECT_EQ(guest["id"], out["id"]) << "the next start brings whom the lost answer named";
    EXPECT_EQ(guest["out"], true);
    EXPECT_EQ(guest["locked"], false);
}

TEST_F(AccountsTest, AGuestWaitsUntilHisDeviceIsFreeAgain) {
    const Json guest = Guest(), account = Register(Guest(), "ann@home");
    EXPECT_EQ(Ask("logout", {{"tk", account["tk"]}, {"guest", guest["tk"]}})["id"], guest["id"]);
    const Json ben = Register(Guest(), "ben@home");
    EXPECT_NE(Ask("logout", {{"tk", ben["tk"]}, {"guest", account["tk"]}})["id"], account["id"]); // no guest's token
}

TEST_F(AccountsTest, TheSocialNetworkVouchesForItsOwn) {
    const Json guest = Guest();
    EXPECT_EQ(Code("facebook", {{"fb", "made up"}}), 6);
    // The person is known to the network but has no account here. The answer gives no tk, only an
    // ltk, which goes along with auth and ties the person to the account that the letter opens.
    const Json nobodys = Ask("facebook", {{"fb", "real 77"}, {"tk", guest["tk"]}});
    EXPECT_FALSE(nobodys.contains("tk"));
    const Json asked = Ask("auth", {{"email", "ann@home"}, {"tk", guest["tk"]}, {"ltk", nobodys["ltk"]}});
    const Json account = Ask("code", {{"req", asked["req"]}, {"code", std::stoi(letters["ann@home"])}});
    EXPECT_EQ(account["links"][0]["iid"], "77");
    EXPECT_EQ(Ask("facebook", {{"fb", "real 77"}})["id"], account["id"]);
    // With step the answer only says that there is an account: tk is empty, and ctk has to be sent
    // to continue before anybody is signed in.
    const Json asks = Ask("facebook", {{"fb", "real 77"}, {"step", true}});
    EXPECT_EQ(asks["tk"], "");
    EXPECT_EQ(Ask("continue", {{"ctk", asks["ctk"]}})["id"], account["id"]);
    ValleyTest::Ask("delete from accounts"); // as a damaged disk may
    EXPECT_EQ(Ask("facebook", {{"fb", "real 77"}})["id"], account["id"]);

    const Json other = Register(Guest(), "ben@home");
    // Two refusals: 9 because the person 77 belongs to Ann's account already, and 8 because her
    // account has somebody from there and can't take the person 78 as well. Linking the same
    // person again is allowed and names the link.
    EXPECT_EQ(Code("facebook-link", {{"fb", "real 77"}, {"tk", other["tk"]}}), 9);
    EXPECT_EQ(Code("facebook-link", {{"fb", "real 78"}, {"tk", account["tk"]}}), 8);
    const Json link = Ask("facebook-link", {{"fb", "real 77"}, {"tk", account["tk"]}});
    Ask("service-unlink", {{"tk", other["tk"]}, {"id", link["id"]}, {"type", "facebook"}}); // not his
    EXPECT_EQ(Ask("me", {{"tk", account["tk"]}, {"f", true}})["links"].size(), 1u);
    Ask("service-unlink", {{"tk", account["tk"]}, {"id", link["id"]}, {"type", "facebook"}});
    EXPECT_EQ(Ask("me", {{"tk", account["tk"]}, {"f", true}})["links"].size(), 0u);
    for (const auto& [method, code] : {std::pair("apple", 10), {"google", 20}, {"googleplay-link", 20}})
        EXPECT_EQ(Code(method, {{"code", "x"}}), code);
}

TEST_F(AccountsTest, OtherServicesAskForTheToken) {
    const std::string token = Guest()["tk"];
    const auto ask = [&](const char* address, const Json& body, const std::string& who, Client::Headers more = {}) {
        more.push_back("Authorization: Token " + who);
        return client->Send(address, body.dump(), more);
    };
    EXPECT_EQ(ask("config/v2", {{"c", 0}}, "unknown").status, 401);
    const Json configs = ask("config/v2", {{"c", 0}}, token).Data();
    EXPECT_FALSE(configs["configs"].empty());
    // The game sends back the c it was given, and as nothing has changed since, it gets an empty
    // list.
    EXPECT_EQ(ask("config/v2", {{"c", configs["c"]}}, token).Data()["configs"], Json::array());

    const auto redeem = [&](const char* code, bool use) {
        return ask("promo/code", {{"code", code}, {"use", use}}, token).Data();
    };
    EXPECT_EQ(redeem("nothing", false)["code"], 1000);
    // Asking without use only looks: the code must still give its coins in the next call. After
    // that it answers with the time it was used.
    EXPECT_FALSE(redeem("frog", false).contains("used"));
    EXPECT_EQ(redeem("frog", true)["reward"]["Coins"], 50);
    EXPECT_EQ(redeem("frog", true)["used"], int64_t(now));
    EXPECT_EQ(redeem("pond", true)["code"], 1004);

    const Json event{{"evn", "Found"}, {"tsc", 5}, {"tse", int64_t(now)}, {"cd", {{"n", 1}}}, {"ed", {{"i", 1}}}};
    EXPECT_EQ(ask("events/", event, token, {"Content-MD5: 00"}).Data().value("code", 0), 0);
    EXPECT_EQ(ask("events/", event, token, {"Content-MD5: 00"}).status, 400); // damaged on its way: it comes again
}

// ---- What games tell of their players' ways

static std::string Md5(const std::string& bytes) {
    unsigned char digest[16];
    EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr);
    std::string hex;
    for (const unsigned char byte : digest) {
        // Two hex digits for each byte, the upper half first: the byte 0xA7 becomes "a7".
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

TEST_F(AccountsTest, EventsAreKeptOnceAndAnswerADesignersQuestions) {
    const std::string token = Guest()["tk"];
    const auto tell = [&](const char* name, int number, const Json& data) {
        // The number is both the event's n and its distance in seconds from now. Telling the same
        // number with the same data gives the same body, which is how a repeated event looks.
        const std::string body =
            Json{{"evn", name}, {"tse", int64_t(now) + number}, {"cd", {{"n", number}}}, {"ed", data}}.dump();
        return client->Send("events/", body, {"Authorization: Token " + token, "Content-MD5: " + Md5(body)});
    };
    const auto search = [](const char* room, const char* result, int left) {
        return Json{{"i", {{"ItemsNotFound", left}, {"CoinsCollect", 50}}},
                    {"s", {{"HOName", room}, {"Result", result}}}};
    };
    tell("HOStart_New", 0, {{"i", {{"CoinsBalance", 20}}}});
    tell("HOComplete_New", 1, search("parlour", "Complete", 0));
    // Told twice and kept once: the six rows counted below are the numbers 0 to 5. The two Found
    // events that follow are refused, one for a text of 5000 letters and one for a list as a
    // value.
    for (int again = 0; again < 2; ++again) tell("HOComplete_New", 2, search("attic", "Fail", 3));
    tell("CoinsSpend", 3, {{"i", {{"CoinsSpend", 150}}}, {"s", {{"Name", "Clock"}}}});
    tell("WindowOpen", 4, {{"s", {{"Name", "CompleteLevelDialog"}}}});
    tell("HOStart_New", 5, {{"i", {{"CoinsBalance", 10}}}, {"s", {{"HOName", "attic"}}}}); // so the stall has paid 40
    EXPECT_NE(tell("Found", 6, {{"s", {{"Essay", std::string(5000, 'x')}}}}).Data().value("code", 0), 0);
    EXPECT_NE(tell("Found", 7, {{"s", {{"List", {1, 2}}}}}).Data().value("code", 0), 0);
    EXPECT_EQ(ValleyTest::Ask("select name from reports", {}).size(), 6u);

    const auto ask = [&](const char* question) {
        server::Database database(options.database);
        std::ostringstream answer;
        // A question that isn't known gives false, which becomes an empty text here.
        return server::AnswerQuestion(database, question, answer) ? answer.str() : "";
    };
    EXPECT_EQ(ask("rooms"), "attic: 100 % of 1 lost, with 3 things left\nparlour: 0 % of 1 lost\n");
    // The player begins with 20, finds 50 in each of two searches and spends 150, which leaves
    // -30. The next search starts with a balance of 10, so 40 came from elsewhere, and they are
    // put down to the window that was opened in between.
    EXPECT_EQ(ask("coins"), "They come from\n  100 searches\n  40 CompleteLevelDialog\n  20 what they began with\n"
                            "and go to\n  150 Clock\n");
    EXPECT_EQ(ask("stops"), "0 of 1 played for more than an hour.\n1 stopped after search in attic\n");
    EXPECT_EQ(ask("weather"), "");

    // What was told before it was kept in less room.
    ValleyTest::Ask(
        "insert into reports (account, event, time, name, system, core, data) values (7, 'x', 5, "
        "'HOComplete_New', 'null', '{\"n\":1}', '{\"s\":{\"HOName\":\"cellar\",\"Result\":\"Complete\"}}')");
    EXPECT_NE(ask("rooms").find("cellar: 0 % of 1 lost"), std::string::npos);

    // A changed game may tell anything: that ends no answer, and isn't kept for longer than the rest.
    for (const Json& forged :
         {Json{{"i", {{"TutorialId", "one"}, {"QuestId", 1e300}, {"CoinsBalance", "x"}, {"ItemsNotFound", INT64_MAX}}},
               {"s", {{"HOName", 5}, {"Result", nullptr}}}},
          Json{{"i", 5}, {"s", "x"}}, Json(7)})
        for (const char* name : {"TutorialNew", "QuestGet", "HOStart_New", "HOComplete_New", "CoinsSpend"})
            tell(name, 1'000'000'000, forged);
    // Each question must still be answered after numbers where texts belong, texts where numbers
    // do, and data that is no object at all.
    for (const char* question : {"rooms", "coins", "stops", "all"}) EXPECT_FALSE(ask(question).empty());
    // The forged events lie a thousand million seconds ahead. Kept with that time they would
    // outlast the others by far, so none may be later than now.
    EXPECT_LE(ValleyTest::Ask("select max(time) from reports", {}).Int(), int64_t(now * 1000));
    tell("HOComplete_New", 8, search("\x1b[2J", "Fail", 1));
    EXPECT_EQ(ask("rooms").find('\x1b'), std::string::npos) << "it would clear the host's screen";
}

TEST_F(AccountsTest, WhatWasToldIsKeptForNinetyDaysAlsoOfThoseWhoDontComeBack) {
    const auto tell = [this](const std::string& token) {
        const std::string body = Json{{"evn", "Found"}, {"tse", int64_t(now)}, {"cd", {{"n", 1}}}}.dump();
        client->Send("events/", body, {"Authorization: Token " + token, "Content-MD5: " + Md5(body)});
    };
    // One event from a guest and one over the web games' own interface. Neither player comes back,
    // so their reports can't be cleared by a visit of their own.
    tell(Guest()["tk"]);
    const Json web = client->Send("web/method/CreateAccount", R"({"snUserId": "5"})").Data()["response"]["token"];
    client->Send("web/method/Found", Json{{"userId", web["user_id"]}, {"access_token", web["access_token"]}}.dump());
    const auto count = [this] { return ValleyTest::Ask("select count(*) from reports").Int(); };
    EXPECT_EQ(count(), 2);
    now += 91 * 86400;
    const std::string ann = Guest()["tk"];
    // Ann's events give the valley its occasion to clear up. Each is a second later than the one
    // before, since equal bodies would count as one event told again. The hundred that remain are
    // hers, and the two old ones are gone.
    for (int i = 0; i < 100; ++i, now += 1) tell(ann);
    EXPECT_EQ(count(), 100);
}
