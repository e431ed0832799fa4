using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What players change about themselves, over the web service or in the hall. What makes no sense changes nothing.</summary>
sealed class ProfileEdits(Accounts accounts, Profiles profiles, Faces faces, Countries countries, Looks looks, Onlookers onlookers, Claims claims, ServerClock clock, ForbiddenWords forbidden)
{
    const string NewName = "new name";

    /// <summary>For how long others know him by a name. The first one that he gives himself he can still change at once.</summary>
    const int HoursOfName = 24;

    const int LongestName = 24;
    const int LongestSignature = 200;
    const int LastSex = 3;
    const int LastConstellation = 13;

    const int ShowsBroadcasts = 2;
    const int HidesBroadcasts = 1;

    /// <summary>The whole profile: who tells only one part repeats the others.</summary>
    [Post(VornaSwaggerProtocal.ProfileEdit)]
    public bool Edit(ApiCall call, AccountProfileUpdateModel request)
    {
        var player = call.PlayerId;
        accounts.SetLanguage(player, request.languageId);
        Rename(player, request.name ?? "");
        SetFace(player, request.avatar ?? "");
        SetCountry(player, request.nationalityId);
        SetSex(player, request.gender);
        if (request.broadcastStatus is ShowsBroadcasts or HidesBroadcasts)
            profiles.Keep(player, profiles.MoreOf(player) with { HidesBroadcasts = request.broadcastStatus == HidesBroadcasts });
        onlookers.TellProfile(player);
        return true;
    }

    [HallCommand(Command.PlayerSet)]
    public void Edit(Connection from, PlayerInfoSetRequest request)
    {
        var player = from.PlayerId;
        var answer = new PlayerInfoSetResponse();
        if (Refuse(player, request) is { } reason)
            (answer.Result, answer.Code) = (OperateResult.Failed, reason);
        if (request.ShouldSerializecountryID())
            SetCountry(player, request.countryID);
        if (request.ShouldSerializeSex())
            SetSex(player, request.Sex);
        if (request.ShouldSerializenicknameStatus())
        {
            looks.LetNameShine(player, request.nicknameStatus > 0);
            from.Send(looks.Tell(player));
        }
        profiles.Keep(player, With(profiles.MoreOf(player), request));
        answer.Player = profiles.SelfOf(accounts.Find(player)!);
        from.Send(answer);
        onlookers.TellProfile(player);
    }

    /// <summary>Takes his name and face over; null when nothing that he says of himself is refused.</summary>
    ErrorCode? Refuse(int player, PlayerInfoSetRequest request)
    {
        if (request.ShouldSerializenickName() && Rename(player, request.nickName) is { } reason)
            return reason;
        if (request.ShouldSerializefaceUrl() && !SetFace(player, request.faceUrl))
            return ErrorCode.SetInfoFaildForbidden;
        return request.ShouldSerializeSignature() ? RefuseSignature(request.Signature) : null;
    }

    ErrorCode? RefuseSignature(string text) =>
        text.Length > LongestSignature ? ErrorCode.SetInfoFaildForbidden
        : forbidden.AreIn(text) ? ErrorCode.SetInfoSignatureFaildBan
        : null;

    ProfileDetails With(ProfileDetails known, PlayerInfoSetRequest request)
    {
        if (request.ShouldSerializeSignature() && RefuseSignature(request.Signature) == null)
            known = known with { Signature = request.Signature };
        if (request.ShouldSerializeconstellationType() && (int)request.constellationType is >= 0 and <= LastConstellation)
            known = known with { Constellation = (int)request.constellationType };
        if (request.ShouldSerializevisitingCard())
            known = known with { VisitingCard = request.visitingCard };
        return known;
    }

    /// <summary>A face that was sent before. An animated one brings a second picture with all its frames.</summary>
    [Post(VornaSwaggerProtocal.SetAccountAvatarNew)]
    public Answer<AccountAvatarForbideModel> SetAvatar(ApiCall call, SetAccountAvatarModel request)
    {
        if (!SetFace(call.PlayerId, request.imageUrl ?? ""))
            return Refusal.Failed;
        var frameSheet = faces.Find(request.dynamicImageUrl ?? "");
        var moving = frameSheet == null ? "" : JsonSerializer.Serialize(new DynamicImageModel
        {
            ImageUrl = faces.AddressOf(frameSheet),
            ImageFrames = request.imageFrames,
            ImageWidth = request.imageWidth,
            ImageFrameRate = request.imageFrameRate,
            IsShow = true,
        });
        profiles.Keep(call.PlayerId, profiles.MoreOf(call.PlayerId) with { MovingFace = moving });
        onlookers.TellProfile(call.PlayerId);
        return new AccountAvatarForbideModel();
    }

    [Post(VornaSwaggerProtocal.AccountProfileInfo)]
    public Answer<AccountInfoNewModel> Tell(ApiCall call, AccountProfileInfoV2ParamModel request)
    {
        if (accounts.Find(request.accountId) is not { } player)
            return Refusal.Failed;
        var more = profiles.MoreOf(player.Id);
        var country = countries.Find(player.Country);
        return new AccountInfoNewModel
        {
            result = new()
            {
                showNumId = player.Id,
                levelId = player.Level,
                experience = player.Exp,
                gender = player.Sex,
                name = player.Name,
                nameUpdateTime = player.Id == call.PlayerId ? NextName(player.Id)?.ToUnixTimeMilliseconds() ?? 0 : 0,
                avatar = faces.AddressOf(player.Face),
                dynamicHeader = profiles.MovingFaceOf(player.Id),
                avatarFrameId = profiles.AtTable(player).Look.Frame,
                nationalId = player.Country,
                nationalName = country?.Name ?? "",
                nationalIcon = country?.FlagUrl ?? "",
                isVip = player.VipLevel > 0,
                signature = more.Signature,
                constellationType = more.Constellation,
                broadcastStatus = more.HidesBroadcasts ? HidesBroadcasts : 0,
                gameRatePercentList =
                [
                    new()
                    {
                        gameId = RunningGames.BoardGame, gameTotalCount = player.Games, winCount = player.Wins,
                        winPercent = player.Games == 0 ? 0 : 100.0 * player.Wins / player.Games,
                    }
                ],
            },
            updateConfig = new() { updateNameCD = claims.CountOf(call.PlayerId, NewName) > 0 ? HoursOfName : 0 },
        };
    }

    /// <summary>Why he can't be called so; null when he is.</summary>
    ErrorCode? Rename(int player, string name)
    {
        name = VisibleText.Of(name);
        if (name.Length is 0 or > LongestName)
            return ErrorCode.SetInfoFaildForbidden;
        if (name == accounts.Find(player)?.Name)
            return null;
        if (forbidden.AreIn(name))
            return ErrorCode.SetInfoNicknameFaildBan;
        if (NextName(player) > clock.Now)
            return ErrorCode.UpdateNameTimeCd;
        accounts.Rename(player, name);
        claims.Add(player, NewName);
        return null;
    }

    /// <summary>From when on he can have another name; null when nothing stands in the way. One that was chosen later than now came from a wrong clock.</summary>
    DateTimeOffset? NextName(int player) =>
        claims.CountOf(player, NewName) > 1 && claims.TimeOf(player, NewName) is { } chosen && chosen <= clock.Now ? chosen.AddHours(HoursOfName) : null;

    bool SetFace(int player, string address)
    {
        if (faces.Find(address) is not { } face)
            return false;
        // A moving picture goes with the face to which it belongs. Whoever tells only something else repeats the face that he has.
        if (face != accounts.Find(player)!.Face)
            profiles.Keep(player, profiles.MoreOf(player) with { MovingFace = "" });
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
