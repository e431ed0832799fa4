using System.Net;
using System.Text.Json.Nodes;
using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class ProfileTests : ServerTests
{
    static readonly byte[] picture = [0x89, (byte)'P', (byte)'N', (byte)'G', 1, 2, 3];

    [Theory]
    [InlineData(3, 24, @"^(Gato|Zorro|León|Panda|Conejo) \p{Lu}\w+$", 24)]
    [InlineData(2, 0, @"^[\u0621-\u064A]+ [\u0621-\u064A]+$", 1)]
    [InlineData(9, 999_999, @"^\w+ (Cat|Fox|Lion|Panda|Rabbit)$", 1)]
    public async Task A_new_player_gets_a_name_in_his_language_and_the_flag_of_his_device(int language, int country, string name, int flag)
    {
        using var client = new TestClient(host.Settings);
        JsonObject Login(int place) => new() { ["deviceId"] = "device A", ["languageId"] = language, ["nationalityId"] = place };
        var player = (await client.Post("/VornaGame/AccountRelation/VisitorLogin", Login(country)))["data"]!;
        Assert.Matches(name, player["name"]!.GetValue<string>());
        Assert.Equal(flag, player["nationalId"]!.GetValue<int>());
        // Later it stays, unless there was none yet.
        var later = (await client.Post("/VornaGame/AccountRelation/VisitorLogin", Login(79)))["data"]!;
        Assert.Equal(flag == Countries.World ? 79 : flag, later["nationalId"]!.GetValue<int>());
    }

    [Fact]
    public void Computer_players_come_from_many_countries()
    {
        var players = host.Play((ComputerPlayers computers) => Enumerable.Range(0, 100).Select(_ => computers.Invite([new TablePlayer(1000, "", "", 1, IsComputer: true)])).ToList());
        Assert.True(players.Select(player => player.Country).Distinct().Count() > 5);
        Assert.DoesNotContain(Countries.World, players.Select(player => player.Country));
    }

    [Fact]
    public void Nobody_is_called_like_one_of_the_servers_own_players()
    {
        var theirs = host.Play((ComputerPlayers computers) => ComputerPlayers.Everybody.Select(id => computers.Find(id)!.Name).ToList());
        Assert.Distinct(theirs);
        Assert.Empty(theirs.Intersect(Enumerable.Range(0, 2000).Select(static number => Names.OfGuest(number % 4 + 1, new Random(number)).Name)));
    }

    [Fact]
    public void People_who_begin_at_one_computer_have_names_of_their_own() =>
        Assert.Distinct(host.Play(static (LoginAnswers answers) => Enumerable.Range(0, 20).Select(_ => answers.CreatePlayer(0, 1).Name).ToList()));

    [Fact]
    public void None_of_the_servers_own_players_has_played_more_than_his_level_tells() =>
        Assert.All(host.Play((ComputerPlayers computers) => ComputerPlayers.Everybody.Select(id => computers.Find(id)!).ToList()),
            static player => Assert.InRange(player.Games * Levels.ForGame + player.Wins * (Levels.ForWin - Levels.ForGame), 0, Levels.ExperienceFor(player.Level + 1)));

    [Fact]
    public void Each_of_the_servers_own_players_is_described()
    {
        var characters = host.Play((Characters characters) => Names.People.Select(person => characters.Find(person.Name)).ToList());
        Assert.DoesNotContain(null, characters);
        Assert.All(characters, static character => Assert.True(character!.Sex is 1 or 2 && character.Constellation != ConstellationType.ConstellationNone));
        Assert.True(characters.Count(static character => character!.Words.Length > 0) > 30);
    }

    [Fact]
    public async Task The_medals_of_the_servers_own_players_are_for_what_their_pages_tell_of_them()
    {
        const int Likes = 101, CleanGames = 108;
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
            foreach (var computer in host.Play((ComputerPlayers computers) => computers.All()))
            {
                client.Send(new LikesUpdateRequest { Idx = client.Id, likedAccountId = computer.Id });
                client.Send(new LikesInfoRequest { infoMenuIdx = computer.Id });
                client.Send(new MedalListRequest { Idx = computer.Id });
                var likes = (await client.Next<LikesInfoResponse>()).likesCount;
                var medals = (await client.Next<MedalListResponse>()).medalCurrentValues.ToDictionary(static medal => medal.medalConfigId, static medal => medal.medalCurrentValue);
                Assert.Equal(likes, medals[Likes]);
                Assert.InRange(medals[CleanGames], 0, computer.Games);
            }
    }

    [Fact]
    public async Task Who_has_his_page_open_sees_at_once_what_a_player_changes()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        var (onlooker, _) = await TestClient.InHall(host, "device B");
        var (other, _) = await TestClient.InHall(host, "device C");
        using (client)
        using (onlooker)
        using (other)
        {
            onlooker.Send(new LikesInfoRequest { infoMenuIdx = client.Id });
            await onlooker.Next<LikesInfoResponse>();
            client.Send(new PlayerInfoSetRequest { nickName = "Ana" });
            Assert.Equal("Ana", (await onlooker.Next<PlayerInfoResponse>()).Player.nikeName);
            host.Play((Purse purse) => purse.Give(client.Id, "a present", Reason.Welcome, new Amount(GoodsKind.Covers, 30_005)));
            client.Send(new SkinRequest { Op = (int)SkinOp.SUse, skinType = SkinType.Cover, skinId = 30_005 });
            Assert.Equal(30_005, (await onlooker.Next<PlayerInfoResponse>()).Player.useSkinProto.Cover);

            other.Send(new PlayerInfoRequest { Idx = onlooker.Id });
            Assert.Equal(onlooker.Id, (await other.Next<PlayerInfoResponse>()).Player.Idx);
        }
    }

    /// <summary>A new member needs its column where the profile is written and where it is read.</summary>
    [Fact]
    public void Whatever_a_player_tells_of_himself_is_kept()
    {
        var all = typeof(ProfileDetails).GetConstructors()[0];
        var told = (ProfileDetails)all.Invoke([.. all.GetParameters().Select(static member => Convert.ChangeType(member.Position + 1, member.ParameterType, null))]);
        host.Play((Profiles profiles) => profiles.Keep(1, told));
        Assert.Equal(told, host.Play((Profiles profiles) => profiles.MoreOf(1)));
    }

    [Fact]
    public async Task What_a_player_changes_is_what_others_see()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        var (other, _) = await TestClient.InHall(host, "device B");
        using (client)
        using (other)
        {
            client.Send(new PlayerInfoSetRequest
            {
                nickName = " Ana ",
                countryID = 5,
                Sex = 2,
                Signature = "Hello",
                constellationType = ConstellationType.Leo,
                faceUrl = host.Settings.PictureUrl + "/faces/face-fox",
            });
            Assert.Equal("Ana", (await client.Next<PlayerInfoSetResponse>()).Player.playerShowInfo.nikeName);
            other.Send(new PlayerInfoRequest { Idx = client.Id });
            var seen = (await other.Next<PlayerInfoResponse>()).Player;
            Assert.Equal(("Ana", 5, 2, "Hello", ConstellationType.Leo), (seen.nikeName, seen.Country, seen.Sex, seen.Signature, seen.constellationType));
            Assert.EndsWith("/faces/face-fox", seen.faceUrl);

            client.Send(new PlayerInfoSetRequest { faceUrl = "http://elsewhere/picture.png" });
            Assert.Equal(OperateResult.Failed, (await client.Next<PlayerInfoSetResponse>()).Result);
            client.Send(new PlayerInfoSetRequest { Signature = "" });
            Assert.Equal(("Ana", ""), await client.Next<PlayerInfoSetResponse>() is { Player.playerShowInfo: var own } ? (own.nikeName, own.Signature) : default);
        }
    }

    [Fact]
    public async Task A_picture_goes_to_the_address_that_was_given_for_it_and_becomes_the_face()
    {
        using var client = await TestClient.Guest(host, "device A");
        using var http = new HttpClient();
        var stop = TestContext.Current.CancellationToken;
        var place = (await client.Post("/VornaGame/SundryInfo/GetFilePresignedUrl", new() { ["type"] = 1 }))["data"]!;
        var address = place["presignedUrl"]!.GetValue<string>();

        using var stranger = await http.PutAsync(address[..^1] + "x", new ByteArrayContent(picture), stop);
        Assert.Equal(HttpStatusCode.Forbidden, stranger.StatusCode);
        using var first = await http.PutAsync(address, new ByteArrayContent(picture), stop);
        Assert.Equal(HttpStatusCode.OK, first.StatusCode);
        using var second = await http.PutAsync(address, new ByteArrayContent(picture), stop);
        Assert.Equal(HttpStatusCode.Forbidden, second.StatusCode);

        var avatar = await client.Post("/VornaGame/AccountRelation/SetAccountAvatarNew", new() { ["imageUrl"] = place["fileKey"]!.GetValue<string>(), ["imageFrames"] = 1 });
        Assert.False(avatar["data"]!["isForbide"]!.GetValue<bool>());
        var (again, login) = await TestClient.InHall(host, "device A");
        using (again)
            Assert.Equal(picture, await http.GetByteArrayAsync(login.Info.playerShowInfo.faceUrl, stop));
    }

    [Fact]
    public async Task A_moving_face_ends_with_another_face_and_not_when_he_repeats_his_own()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        {
            host.Play((Purse purse) => purse.Give(client.Id, "riches", Reason.Bought, new Amount(GoodsKind.Riches, Count: 100_000)));
            await client.Post("/VornaGame/AccountRelation/SetAccountAvatarNew", new() { ["imageUrl"] = "face-lina", ["dynamicImageUrl"] = "face-omar" });
            Assert.NotEmpty(await MovingAfter("face-lina"));
            Assert.Empty(await MovingAfter("face-sara"));

            async Task<string> MovingAfter(string face)
            {
                client.Send(new PlayerInfoSetRequest { faceUrl = face });
                return (await client.Next<PlayerInfoSetResponse>()).Player.playerShowInfo.dynamicHeaderUrl;
            }
        }
    }

    [Fact]
    public async Task A_moving_face_is_found_where_the_server_is_now()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        {
            host.Play((Purse purse) => purse.Give(client.Id, "riches", Reason.Bought, new Amount(GoodsKind.Riches, Count: 100_000)));
            await client.Post("/VornaGame/AccountRelation/SetAccountAvatarNew", new() { ["imageUrl"] = "face-lina", ["dynamicImageUrl"] = "face-omar" });
        }
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        var (again, login) = await TestClient.InHall(host, "device A");
        using (again)
            Assert.StartsWith(host.Settings.PictureUrl + "/", GifAtlasInfo.Read(login.Info.playerShowInfo.dynamicHeaderUrl).AtlasUrl);
    }

    [Fact]
    public async Task A_frame_is_bought_once_and_worn_by_its_owner_alone()
    {
        const int wear = 2, takeOff = 3, buy = 4, red = 100_003;
        var (client, _) = await TestClient.InHall(host, "device A");
        using (client)
        {
            async Task<OrnamentsResponse> Ask(int operation, int id = 0)
            {
                client.Send(new OrnamentsRequest { Op = operation, Type = 1, Id = id });
                return await client.Next<OrnamentsResponse>();
            }

            Assert.Equal(OperateResult.Failed, (await Ask(wear, red)).Result);
            Assert.Equal(OperateResult.Success, (await Ask(buy, red)).Result);
            await Ask(buy, red);
            await Ask(wear, red);
            var frames = await Ask(0);
            Assert.Contains(frames.Ornamentslists, frame => frame.FId == red);
            Assert.Equal([red], frames.Lists.Where(frame => frame.FIsWear == 1).Select(frame => frame.Id));
            client.Send(new FlushCurrencyRequest());
            Assert.Equal(15_000, (await client.Next<FlushCurrencyResponse>()).Money);
            client.Send(new PlayerInfoRequest { Idx = client.Id });
            Assert.Equal(red, (await client.Next<PlayerInfoResponse>()).Player.faceId);
            await Ask(takeOff, red);
            client.Send(new PlayerInfoRequest { Idx = client.Id });
            Assert.Equal(-1, (await client.Next<PlayerInfoResponse>()).Player.faceId);
        }
    }

    [Fact]
    public async Task The_settings_page_gets_profile_countries_and_reasons_to_leave()
    {
        using var client = await TestClient.Guest(host, "device A");
        await client.Post("/VornaGame/AccountRelation/ProfileEdit", new() { ["broadcastStatus"] = 1 });
        await client.Post("/VornaGame/AccountRelation/ProfileEdit", new() { ["name"] = "Ana" });
        var profile = (await client.Post("/VornaGame/AccountRelation/AccountProfileInfo", new() { ["accountId"] = client.Id }))["data"]!;
        Assert.Equal(("Ana", 1, 24), (profile["result"]!["name"]!.GetValue<string>(), profile["result"]!["broadcastStatus"]!.GetValue<int>(),
            profile["updateConfig"]!["updateNameCD"]!.GetValue<int>()));
        Assert.Contains((await client.Get("/VornaGame/SundryInfo/NationalityList"))["data"]!["result"]!.AsArray(), country => country!["id"]!.GetValue<int>() == 81);
        var reason = (await client.Get("/VornaGame/AccountRelation/AccountDeleteReasonConfig"))["data"]![0]!;
        Assert.Equal(4, JsonNode.Parse(reason["content"]!.GetValue<string>())!.AsArray().Count);
    }
}
