using System.Globalization;
using GameHall;

namespace Vorna;

// Avatars, and the frames round them.
public sealed partial class GameData
{
    const int NoFrame = -1;
    const int FromLeague = 3;
    const int LowestLeagueWithFrames = 6;

    public readonly List<Head> HeadList = [];
    public readonly Dictionary<string, Head> HeadDic = [];
    public readonly FrameConfigs FrameConfigs = new();
    public readonly OwnedFrames OwnedFrames = new();
    public readonly DiscountFrameDisplayCache DiscountFrameDisplayCache = new();

    public void InitHeadInfos()
    {
        HeadList.Clear();
        HeadDic.Clear();
        foreach (var avatar in AssetLoader.LoadNative<List<PackagedAvatar>>(ResourcesFile.GetAvatarInfo()) ?? [])
        {
            var head = new Head { id = avatar.id, localUrl = avatar.avatar, serverUrl = DeploymentSettings.Current.PictureUrl + avatar.serverAvatar };
            HeadList.Add(head);
            HeadDic[head.serverUrl] = head;
        }
    }

    public Head? GetHeadInfo(string? serverUrl) => string.IsNullOrEmpty(serverUrl) ? null : HeadDic.GetValueOrDefault(serverUrl);

    /// <summary>Takes over what the hall answered about frames; a whole list is kept for the next start.</summary>
    public void OnReqHeadFrameRes(OrnamentsResponse info, bool save)
    {
        if (info.Result != OperateResult.Success)
            return;
        try
        {
            ApplyFrames(info, save);
        }
        catch (Exception x)
        {
            var text = $"Parse Frame list error:{x}";
            Debuger.LogException(text);
            CLogPost.Inst.PostLog(HttpLogLevel.Error, text, LogTag.HallClientError);
        }
    }

    void ApplyFrames(OrnamentsResponse info, bool save)
    {
        var player = PlayerData.Inst;
        switch ((FrameOp)info.Op)
        {
            case FrameOp.Fetch_All:
                if (save)
                    Utils.WriteBytesToCache(string.Format(CultureInfo.InvariantCulture, PersistPathFile.HeadFrameCache, player.id), Utils.Serialize(info));
                TakeFrameLists(info, isFresh: save);
                break;
            case FrameOp.Wear:
                player.faceId = info.Id != 0 ? info.Id : NoFrame;
                // It can be newer than the list that is known; the next one says when it ends.
                OwnedFrames.Value?.TryAdd(player.faceId, new OrnamentsFace { Id = player.faceId });
                SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);
                break;
            case FrameOp.UnWear when player.faceId == info.Id:
                player.faceId = NoFrame;
                break;
            case FrameOp.Buy:
                HallNet.Inst.SendFlushCurrency();
                SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Wear, info.Id);
                break;
        }
        if (player.m_playershowInfo != null)
            player.m_playershowInfo.faceId = player.faceId;
        EventManager.Inst.OrnamentsResponse.Invoke(info.Op, info.Id);
    }

    /// <param name="isFresh">An old list from this computer doesn't know what he has got on another one.</param>
    void TakeFrameLists(OrnamentsResponse info, bool isFresh)
    {
        var configs = FrameConfigs.Value = [];
        configs[NoFrame] = new OrnamentsFaceItem { FId = NoFrame };
        foreach (var frame in info.Ornamentslists)
            configs[frame.FId] = frame;

        var owned = OwnedFrames.Value = [];
        owned[NoFrame] = new OrnamentsFace { Id = NoFrame };
        foreach (var frame in info.Lists)
            owned[frame.Id] = frame;

        var player = PlayerData.Inst;
        if (!isFresh)
            owned[player.faceId] = new OrnamentsFace { Id = player.faceId };
        else if (player.faceId != NoFrame && !IsFrameActive(player.faceId, true))
        {
            // The server may have given him back his own already.
            var before = player.faceId;
            player.faceId = info.Lists.Find(static frame => frame.FIsWear == 1)?.Id ?? NoFrame;
            if (player.faceId == NoFrame)
                SkinLogic.Inst.SendOrnamentsRequest(FrameOp.UnWear, before);
        }
    }

    public List<OrnamentsFaceItem>? GetFrameList() => FrameConfigs.Value?.Values.ToList();

    public OrnamentsFaceItem? GetFrame(int id) => FrameConfigs.Value?.GetValueOrDefault(id);

    public bool IsFrameOwned(int id) => OwnedFrames.Value?.ContainsKey(id) == true;

    /// <summary>Whether the player may wear a frame now. Frames of a league are lost below it.</summary>
    public bool IsFrameActive(int id, bool checkTakeOff)
    {
        if (GetFrame(id) is not { } frame)
            return true;
        var player = PlayerData.Inst;
        if (frame.FGotWay == FromLeague)
        {
            if (checkTakeOff && player.seId == 0)
                return true;
            return player.seId >= LowestLeagueWithFrames && player.segStar >= frame.FGotSpendCount;
        }
        if (OwnedFrames.Value?.GetValueOrDefault(id) is not { } owned)
            return false;
        return frame.FIsLimit != 1 || owned.isLimited == 0 || owned.FExpiresTime > TimeHelper.ServerMilliseconds;
    }

    public long FrameExpiredTime(int id) => IsFrameActive(id, false) && IsFrameOwned(id) ? OwnedFrames.Value![id].FExpiresTime : 0;

    sealed class PackagedAvatar
    {
        public int id = 0;
        public string avatar = "";
        public string serverAvatar = "";
    }
}

/// <summary>All frames there are, by their id.</summary>
public sealed class FrameConfigs : IUserData<Dictionary<int, OrnamentsFaceItem>>;

/// <summary>The frames that the player owns, by their id.</summary>
public sealed class OwnedFrames : IUserData<Dictionary<int, OrnamentsFace>>;
