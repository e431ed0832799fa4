using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>How the points of a day are shared among those who were active.</summary>
public sealed class UIRoomIntegrateDescription : PopupUIBase
{
    [Bind("total/number")] readonly Text total = null!;
    [Bind("tomorrow/number")] readonly Text tomorrow = null!;
    [Bind("members/number")] readonly Text members = null!;
    [Bind("activity/number")] readonly Text activity = null!;
    [Bind("needed/number")] readonly Text needed = null!;
    [Bind] readonly Text text_time = null!;

    protected override void Ask() => RoomLogic.RequestIntegrateCommunity(this.WhileOpen<RespCommunityStats>(UpdateUI));

    void UpdateUI(RespCommunityStats stats)
    {
        total.Content = RoomIntegrateLogic.Plain(stats.TotalPoints);
        tomorrow.Content = RoomIntegrateLogic.Plain(stats.PointsTomorrow);
        members.Content = RoomIntegrateLogic.Plain(stats.ActiveMemberCnt);
        activity.Content = RoomIntegrateLogic.Plain(stats.ActiveTotal);
        needed.Content = RoomIntegrateLogic.Plain(stats.ActiveBaseToday);
        text_time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("calculation_time"), TimeHelper.OwnDateTime(stats.Timestamp, "dd/MM, HH:mm"));
    }
}

/// <summary>What the player got his points for, and where they went.</summary>
public sealed class UIRoomIntegrateRecord : MovePopup
{
    [Bind] readonly List view = null!;

    /// <summary>The last page that has been read.</summary>
    int curPageIndex;

    static List<CommunityPointsLog> Records => RoomIntegrateLogic.Inst.LogicData.recordList.Value!;

    protected override void InitComponent()
    {
        view.Rows(static () => Records, static record => record, static (IntegrateRecordItem row, CommunityPointsLog record) => row.Init(record));
        view.OnPull(done => Ask(0, done), done => Ask(curPageIndex + 1, done));
    }

    protected override void UpdateInfo() => view.Begin();

    void Ask(int page, Action<int> done) => RoomIntegrateLogic.Inst.RequestIntegrateCommunityRecord(page, this.WhileOpen<int>(rows =>
    {
        if (page == 0 || rows > 0 && page == curPageIndex + 1)
            curPageIndex = page;
    }), done);
}

/// <summary>Points that came or went.</summary>
public sealed class IntegrateRecordItem : Component
{
    [Bind] readonly Text text_task = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_num = null!;

    public void Init(CommunityPointsLog record)
    {
        text_task.Content = string.IsNullOrEmpty(record.PointsTypeDesc) ? GetRecordTypeStr(record.PointsType) : Text.Literal(record.PointsTypeDesc);
        text_time.Content = TimeHelper.OwnDateTime(record.Timestamp, "dd/MM, HH:mm");
        text_num.Content = record.Points < 0 ? $"−{RoomIntegrateLogic.Plain(-record.Points)}" : $"+{RoomIntegrateLogic.Plain(record.Points)}";
        text_num.Color = StyleSheet.Colour(record.Points < 0 ? "coral-deep" : "leaf-deep");
    }

    public static string GetRecordTypeStr(CommunityPointsType type) => type switch
    {
        CommunityPointsType.PointsActive => LocalizationManager.GetLocalizationData("activation_credits_reward"),
        CommunityPointsType.PointsProp => LocalizationManager.GetLocalizationData("use_point_card"),
        CommunityPointsType.MgRank => LocalizationManager.GetLocalizationData("member_club_collected_reward"),
        _ => $"{type}",
    };
}
