using System.Globalization;
using Common;
using GameHall;
using GameHallV2;
using Net.Message;
using Net.Message.Handle;
using OperateResult = Common.OperateResult;
using PlayerShowInfo = GameHall.PlayerShowInfo;

namespace Vorna;

public enum RelationChangeEnum
{
    Up = 0,
    Down = 1,
}

/// <summary>Two friends have become closer, or less close.</summary>
/// <param name="IsMulti">Several friendships have lost a level; nobody is named.</param>
public sealed record RelationLvChangeData(RelationChangeEnum ChangeType, PlayerShowInfo? PlayerInfo, long RelationNum, int CurLv, bool IsMulti, IntimacyUpdateLevel? Info);

/// <summary>Two friends will soon be closer. Without a player: several.</summary>
public sealed record RelationWillChangeData(RelationChangeEnum ChangeEnum, PlayerShowInfo? PlayerInfo, long RelationNum);

/// <summary>When each friend was last warned of, in seconds of the server.</summary>
public sealed class RelationWarnPopCache() : CacheWithID<Dictionary<int, long>>(PPDefine.RelationWarnPopCache, "{}");

public sealed class RelationWillDownGradeInsertCache() : CacheWithID<Dictionary<int, long>>(PPDefine.RelationWillDownGradeInsertCache, "{}");

public sealed class RelationData
{
    /// <summary>The relation levels in ascending order; nothing before they arrived.</summary>
    public IntimacyLevelConfigResponse? Config { get; set; }

    public long LastUpdateConfigTime { get; set; }

    public RelationWarnPopCache RelationWarnPopCache { get; } = new();

    public RelationWillDownGradeInsertCache RelationWillDownGradeInsertCache { get; } = new();

    /// <summary>Changes that came before the friends of whom they tell.</summary>
    public List<IntimacyUpdateLevel> CachedIntimacyUpdateLevels { get; } = [];

    public bool LoginFirstFriendResNoReceive { get; set; } = true;

    /// <summary>One of each kind, the plainest.</summary>
    public List<PrivilegeConfigProto> BasePrivilegeConfigs { get; } = [];

    public Dictionary<int, PrivilegeConfigProto> PrivilegeDic { get; } = [];

    public Dictionary<int, IntimacyLevelConfigProto> LevelDic { get; } = [];

    public bool IsProcessWarn { get; set; }
}

/// <summary>How close the player is to his friends: what each level is and brings, and what he hears when it changes or is about to.</summary>
public sealed class RelationLogic : SingletonLogic<RelationLogic, RelationData>, IBaseHandler
{
    public const int MinUpdateTime = 60;
    public const string RelationLvUpDailyPopStr = "friend_relation_lv_up_daily_pop";

    const int Up = 1, Down = 2;
    const int MostReminders = 3, MostSingleDrops = 2;

    static FriendList Friends => GameData.Inst.friendList;

    // Asking

    public void LoginInit()
    {
        LogicData.CachedIntimacyUpdateLevels.Clear();
        (LogicData.LoginFirstFriendResNoReceive, LogicData.IsProcessWarn) = (true, false);
    }

    public void RequestRelationConfig() => RequestRelationLevelConfig(false);

    public void RequestRelationLevelConfig(bool forceUpdate)
    {
        var now = TimeHelper.ServerSeconds;
        if (!forceUpdate && now - LogicData.LastUpdateConfigTime <= MinUpdateTime)
            return;
        LogicData.LastUpdateConfigTime = now;
        HallNet.Inst.AskV2(MessageTypeV2.IntimacyLevelConfigCmd, new IntimacyLevelConfigRequest());
    }

    public void RequestRelationInfo(int playerId) => HallNet.Inst.AskV2(MessageTypeV2.IntimacyInfoCmd, new IntimacyInfoRequest { friendId = playerId });

    /// <summary>The page of the two listens to its event.</summary>
    [HallMessageBody(MessageTypeV2.IntimacyInfoCmd, "closeness to a friend")]
    void RelationInfoReceive(IntimacyInfoResponse reply)
    {
    }

    [HallMessageBody(MessageTypeV2.IntimacyLevelConfigCmd, "levels of closeness")]
    void RelationLevelConfigReceive(IntimacyLevelConfigResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            return;
        var data = LogicData;
        data.Config = reply;
        reply.Configs.Sort(static (one, other) => one.Level.CompareTo(other.Level));
        reply.privilegeConfigs = [.. reply.privilegeConfigs.OrderBy(static privilege => privilege.Type).ThenBy(static privilege => privilege.secondaryType)];
        data.BasePrivilegeConfigs.Clear();
        data.PrivilegeDic.Clear();
        data.LevelDic.Clear();
        data.BasePrivilegeConfigs.AddRange(reply.privilegeConfigs.DistinctBy(static privilege => privilege.Type));
        foreach (var privilege in reply.privilegeConfigs)
            data.PrivilegeDic[privilege.Id] = privilege;
        foreach (var level in reply.Configs)
            data.LevelDic[level.Level] = level;
        if (!data.IsProcessWarn)
            BatchInsetGradeWarnMessage(Friends.Value ?? [], true);
    }

    // Levels

    int Highest => LogicData.Config?.Configs.LastOrDefault()?.Level ?? int.MaxValue;

    public IntimacyLevelConfigProto? GetLevelConfig(int lv) => LogicData.LevelDic.GetValueOrDefault(lv);

    public PrivilegeConfigProto? GetPrivilege(int privilegeId) => LogicData.PrivilegeDic.GetValueOrDefault(privilegeId);

    public string GetRelationIcon(int lv) => GetLevelConfig(lv)?.CurIconUrl ?? "";

    public int GetRelationAnimation(int lv) => GetLevelConfig(lv)?.CurAnimationId ?? 0;

    public long GetCurExpLimit(int lv) => GetLevelConfig(lv)?.needNum ?? 0;

    /// <summary>With how much the next level begins; before the first one too, of which no configuration tells.</summary>
    public long GetNextLevelExp(int lv) => lv == 0 ? GetCurExpLimit(1) / 4 : GetCurExpLimit(lv);

    public long GetPreviewExpLimit(int lv) => GetCurExpLimit(lv - 1);

    public bool IsMaxLv(int lv) => lv >= Highest;

    /// <summary>The configuration ends below this level.</summary>
    public bool IsUnreachableLv(int lv) => lv > Highest;

    public bool IsFullLvExp(int lv, long exp) => IsMaxLv(lv) && exp >= GetCurExpLimit(Highest);

    /// <summary>What two friends of a level have: of each kind the best that any level until there has brought.</summary>
    public List<PrivilegeConfigProto>? GetLvPrivileges(int lv)
    {
        if (lv == 0 || LogicData.Config == null)
            return null;
        var best = new List<PrivilegeConfigProto>();
        for (var level = lv; level > 0; level--)
            foreach (var privilege in (GetLevelConfig(level)?.privilegeIds ?? []).Select(GetPrivilege).OfType<PrivilegeConfigProto>())
            {
                var place = best.FindIndex(known => known.Type == privilege.Type);
                if (place < 0)
                    best.Add(privilege);
                else if (best[place].secondaryType < privilege.secondaryType)
                    best[place] = privilege;
            }
        return best;
    }

    public string GetChatBg(int lv) => GetLvPrivileges(lv)?.Find(static privilege => privilege.Type == IntimacyPrivilegeEnum.PrivateChatBackground)?.CurBgUrl ?? "";

    // Levels that have changed

    [HallMessageBody(MessageTypeV2.IntimacyUpdateLevelCmd, "other closeness")]
    void RelationLvChangeResponse(IntimacyUpLevelResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            CheckRelationLvChangePop([.. reply.intimacyUpdateLevels], false);
    }

    /// <summary>The first friends of a login have come, with what happened meanwhile.</summary>
    public void OnFriends(FriendListResponse reply)
    {
        if (!LogicData.LoginFirstFriendResNoReceive)
            return;
        LogicData.LoginFirstFriendResNoReceive = false;
        CheckRelationLvChangePop([.. reply.intimacyUpdateLevels], true);
        if (LogicData.Config != null)
            BatchInsetGradeWarnMessage(reply.playerLists, true);
    }

    public void CheckRelationLvChangePop(List<IntimacyUpdateLevel>? list, bool isOfflineMsg)
    {
        if (list == null)
            return;
        var cache = LogicData.CachedIntimacyUpdateLevels;
        if (LogicData.LoginFirstFriendResNoReceive)
        {
            cache.AddRange(list);
            return;
        }
        if (isOfflineMsg)
        {
            list = [.. list.Concat(cache).GroupBy(static change => change.friendId).Select(static changes => changes.Last())];
            cache.Clear();
        }
        var wasMerged = Waiting(static change => change is { ChangeType: RelationChangeEnum.Down, IsMulti: true }) > 0;
        var isMerged = wasMerged || list.Count(static change => change is { Type: Down, Level: > 0 })
            + Waiting(static change => change is { ChangeType: RelationChangeEnum.Down, IsMulti: false }) > MostSingleDrops;
        foreach (var change in list.OrderBy(static change => change.Type).ThenBy(static change => change.Type == Up ? -change.Level : change.Level))
        {
            if (!Friends.friendHash.TryGetValue(change.friendId, out var friend))
                continue;
            (friend.intimacyLevel, friend.intimacyExp) = (change.Level, (int)change.Exp);
            if (change.Type == Up)
                AnnounceRise(friend, change);
            else if (!isMerged && change.Level > 0)
                Announce(RelationChangeEnum.Down, PopIndex.RelationLvDowngrade, friend, change);
            EventManager.Inst.RelationLvChange.Invoke(change.friendId);
        }
        if (!isMerged || wasMerged)
            return;
        Drop(static change => change is { ChangeType: RelationChangeEnum.Down, IsMulti: false });
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIRelationLvChange.With(new RelationLvChangeData(RelationChangeEnum.Down, null, 0, 0, true, null)), PopIndex.RelationLvDowngrade);
    }

    void AnnounceRise(PlayerShowInfo friend, IntimacyUpdateLevel change)
    {
        if (IsTodayNoNeedRemindUpGradePop)
            return;
        ForgetReminder(friend.Idx);
        Announce(RelationChangeEnum.Up, PopIndex.RelationLvUpgrade, friend, change);
    }

    /// <summary>Only the last change of a friendship is worth telling.</summary>
    static void Announce(RelationChangeEnum way, PopIndex order, PlayerShowInfo friend, IntimacyUpdateLevel change)
    {
        Drop(waiting => waiting.ChangeType == way && waiting.PlayerInfo?.Idx == friend.Idx);
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIRelationLvChange.With(new RelationLvChangeData(way, friend, change.Exp, change.Level, false, change)), order);
    }

    static int Waiting(Func<RelationLvChangeData, bool> match) => UIManager.Inst.GetPopSequenceCount(waiting => waiting.arg is RelationLvChangeData change && match(change));

    static void Drop(Func<RelationLvChangeData, bool> match) => UIManager.Inst.RemovePopSequence(waiting => waiting.arg is RelationLvChangeData change && match(change));

    public void RelationLvChangePopStop() => Drop(static change => change.ChangeType == RelationChangeEnum.Up);

    public bool IsTodayNoNeedRemindUpGradePop =>
        long.TryParse(PlayerPrefsUtil.GetStringWithID(RelationLvUpDailyPopStr, "", "_"), CultureInfo.InvariantCulture, out var muted) && TimeHelper.IsToday(muted);

    public void SaveTodayRemind(bool clear) =>
        PlayerPrefsUtil.SetStringWithID(RelationLvUpDailyPopStr, clear ? "" : TimeHelper.ServerSeconds.ToString(CultureInfo.InvariantCulture), "_");

    // Levels that are about to change

    [HallMessageBody(MessageTypeV2.IntimacyLowLevelWarnCmd, "closeness about to change")]
    void RelationLowLevelWarnReceive(IntimacyLevelPreviewResponse reply)
    {
        var warned = new List<PlayerShowInfo>();
        foreach (var warning in reply.intimacyUpdateLevels)
        {
            if (!Friends.friendHash.TryGetValue(warning.friendId, out var friend))
                continue;
            (friend.intimacyExp, friend.intimacyLevelWarn) = ((int)warning.Exp, warning.Type);
            EventManager.Inst.RelationLvChange.Invoke(warning.friendId);
            warned.Add(friend);
        }
        if (warned.Count > 0)
            BatchInsetGradeWarnMessage(warned, false);
    }

    /// <summary>Each friend is worth one word a day: a notice in the conversation when the friendship fades, a reminder when it grows.</summary>
    public void BatchInsetGradeWarnMessage(List<PlayerShowInfo> friends, bool isFirst)
    {
        if (isFirst)
            LogicData.IsProcessWarn = true;
        var now = TimeHelper.ServerSeconds;
        var rising = new List<PlayerShowInfo>();
        var (notices, warnings) = (LogicData.RelationWillDownGradeInsertCache, LogicData.RelationWarnPopCache);
        var (hasNotice, hasWarning) = (false, false);
        foreach (var friend in friends.Where(friend => friend.intimacyLevelWarn != 0 && !IsUnreachableLv(friend.intimacyLevel) && GameData.Inst.IsFriend(friend.Idx, false)))
        {
            var falls = friend.intimacyLevelWarn == Down;
            if (falls && friend.intimacyLevel < 1)
                continue;
            if (falls && Stamp(notices, friend.Idx, now))
            {
                hasNotice = true;
                ChatMsgManager.WriteTo(GameData.Inst.ConvertHallPlayerToMessagePlayer(friend), () => ChatMsgManager.Inst.DealLocalMsg(
                    ChatMessageType.RELATION_WILL_DOWN_GRADE, new MessageContent_RelationWillDownGrade { downLv = friend.intimacyLevel - 1 }, 0, true));
            }
            if (!Stamp(warnings, friend.Idx, now))
                continue;
            hasWarning = true;
            if (!falls && rising.Count < MostReminders && !IsMaxLv(friend.intimacyLevel))
                rising.Add(friend);
        }
        Remind(rising);
        if (hasNotice)
            notices.Save();
        if (!hasWarning)
            return;
        warnings.Save();
        UIManager.Inst.CheckPopList();
    }

    /// <summary>False when it was today already.</summary>
    static bool Stamp(CacheWithID<Dictionary<int, long>> cache, int friend, long now)
    {
        var stamps = cache.Value!;
        if (stamps.TryGetValue(friend, out var last) && TimeHelper.IsToday(last))
            return false;
        stamps[friend] = now;
        return true;
    }

    static void Remind(List<PlayerShowInfo> rising)
    {
        var notices = NotifyMessageSequenceLogic.Inst;
        if (rising.Count == MostReminders)
        {
            notices.AddMessage(new NotifyMessageData
            {
                WhichUI = UIDataMgr.UIRemindRelationWillChangeMuti.With(new RelationWillChangeData(RelationChangeEnum.Up, null, 0)),
                Order = NotifyMessageEnum.RelationWillUpgrade,
            });
            return;
        }
        foreach (var friend in rising)
        {
            ForgetReminder(friend.Idx);
            notices.AddMessage(new NotifyMessageData
            {
                WhichUI = UIDataMgr.UIRemindRelationWillChangeSingle.With(new RelationWillChangeData(RelationChangeEnum.Up, friend, friend.intimacyExp)),
            });
        }
    }

    static void ForgetReminder(int friend) => NotifyMessageSequenceLogic.Inst.RemoveMessage(notice =>
        notice.WhichUI.Data == UIDataMgr.UIRemindRelationWillChangeSingle && notice.WhichUI.Arg is RelationWillChangeData { PlayerInfo: { } player } && player.Idx == friend);

    public void DeleteWarnPopCache(int playerId) => LogicData.RelationWarnPopCache.Value?.Remove(playerId);
}
