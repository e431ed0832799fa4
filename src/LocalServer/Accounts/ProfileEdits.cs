using System.Text.Json;
using System.Text.Json.Nodes;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What players change about themselves, over the web service or in the hall. What makes no sense changes nothing.</summary>
sealed class ProfileEdits(Accounts accounts, Profiles profiles, Faces faces, Countries countries)
{
    const int LongestName = 24;
    const int LongestSignature = 200;
    const int LastSex = 3;
    const int LastConstellation = 13;

    const int ShowsBroadcasts = 2;
    const int HidesBroadcasts = 1;

    /// <summary>The whole profile: who tells only one part repeats the others.</summary>
    [Post(VornaSwaggerProtocal.ProfileEdit)]
    public bool Edit(ApiCall call, JsonObject body)
    {
        var player = call.PlayerId;
        accounts.SetLanguage(player, body.Number("languageId"));
        Rename(player, body.Text("name"));
        SetFace(player, body.Text("avatar"));
        SetCountry(player, body.Number("nationalityId"));
        SetSex(player, body.Number("gender"));
        if (body.Number("broadcastStatus") is ShowsBroadcasts or HidesBroadcasts)
            profiles.Keep(player, profiles.MoreOf(player) with { HidesBroadcasts = body.Number("broadcastStatus") == HidesBroadcasts });
        return true;
    }

    [HallCommand(Command.PlayerSet)]
    public void Edit(Connection from, PlayerInfoSetRequest request)
    {
        var player = from.PlayerId;
        var answer = new PlayerInfoSetResponse();
        if (request.ShouldSerializenickName() && !Rename(player, request.nickName))
            (answer.Result, answer.Code) = (OperateResult.Failed, ErrorCode.SetInfoFaildForbidden);
        else if (request.ShouldSerializefaceUrl() && !SetFace(player, request.faceUrl))
            (answer.Result, answer.Code) = (OperateResult.Failed, ErrorCode.SetInfoFaildForbidden);
        if (request.ShouldSerializecountryID())
            SetCountry(player, request.countryID);
        if (request.ShouldSerializeSex())
            SetSex(player, request.Sex);
        profiles.Keep(player, With(profiles.MoreOf(player), request));
        answer.Player = profiles.SelfOf(accounts.Find(player)!);
        from.Send(answer);
    }

    static ProfileDetails With(ProfileDetails known, PlayerInfoSetRequest request)
    {
        if (request.ShouldSerializeSignature() && request.Signature.Length <= LongestSignature)
            known = known with { Signature = request.Signature };
        if (request.ShouldSerializeconstellationType() && (int)request.constellationType is >= 0 and <= LastConstellation)
            known = known with { Constellation = (int)request.constellationType };
        if (request.ShouldSerializevisitingCard())
            known = known with { VisitingCard = request.visitingCard };
        if (request.ShouldSerializenicknameStatus())
            known = known with { NicknameStatus = request.nicknameStatus };
        return known;
    }

    /// <summary>A face that was sent before. An animated one brings a second picture with all its frames.</summary>
    [Post(VornaSwaggerProtocal.SetAccountAvatarNew)]
    public object SetAvatar(ApiCall call, JsonObject body)
    {
        if (!SetFace(call.PlayerId, body.Text("imageUrl")))
            return Refusal.Silent;
        var frameSheet = faces.Find(body.Text("dynamicImageUrl"));
        var moving = frameSheet == null ? "" : JsonSerializer.Serialize(new
        {
            ImageUrl = faces.AddressOf(frameSheet),
            ImageFrames = body.Number("imageFrames"),
            ImageWidth = body.Number("imageWidth"),
            ImageFrameRate = body.Number("imageFrameRate"),
            IsShow = true,
        });
        profiles.Keep(call.PlayerId, profiles.MoreOf(call.PlayerId) with { MovingFace = moving });
        return new { IsForbide = false };
    }

    [Post(VornaSwaggerProtocal.AccountProfileInfo)]
    public object Tell(ApiCall call, JsonObject body)
    {
        if (accounts.Find(body.Number("accountId")) is not { } player)
            return Refusal.Silent;
        var more = profiles.MoreOf(player.Id);
        var country = countries.Find(player.Country);
        return new
        {
            Result = new
            {
                ShowNumId = player.Id,
                LevelId = player.Level,
                Experience = player.Exp,
                Gender = player.Sex,
                player.Name,
                Avatar = faces.AddressOf(player.Face),
                DynamicHeader = more.MovingFace,
                AvatarFrameId = profiles.FrameOf(player.Id),
                NationalId = player.Country,
                NationalName = country?.Name ?? "",
                NationalIcon = country?.FlagUrl ?? "",
                IsVip = player.VipLevel > 0,
                more.Signature,
                ConstellationType = more.Constellation,
                BroadcastStatus = more.HidesBroadcasts ? HidesBroadcasts : 0,
                NameUpdateTime = 0,
                GameRatePercentList = new[]
                {
                    new
                    {
                        GameId = RunningGames.BoardGame, GameTotalCount = player.Games, WinCount = player.Wins,
                        WinPercent = player.Games == 0 ? 0 : 100.0 * player.Wins / player.Games,
                    }
                }
            },
            // A new name or face can be had at any time.
            UpdateConfig = new { UpdateHeaderUrlCD = 0, UpdateNameCD = 0 }
        };
    }

    bool Rename(int player, string name)
    {
        name = name.Trim();
        if (name.Length is 0 or > LongestName || name.Any(char.IsControl))
            return false;
        accounts.Rename(player, name);
        return true;
    }

    bool SetFace(int player, string address)
    {
        if (faces.Find(address) is not { } face)
            return false;
        accounts.SetFace(player, face);
        return true;
    }

    void SetCountry(int player, int country)
    {
        if (countries.Find(country) != null)
            accounts.SetCountry(player, country);
    }

    void SetSex(int player, int sex)
    {
        if (sex is >= 0 and <= LastSex)
            accounts.SetSex(player, sex);
    }
}
