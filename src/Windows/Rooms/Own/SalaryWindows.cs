using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>What the room has earned its owner yesterday.</summary>
public sealed class UICRSalary : PopupUIBase
{
    [Bind("node_bonus/txt_point")] readonly Text m_score = null!;
    [Bind("node_bonus/txt_rate")] readonly Text m_rate = null!;
    [Bind("node_bonus/txt_bonus")] readonly Text m_money = null!;
    [Bind] readonly Button btn_details = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent() => Bind(btn_details, () => UIManager.Inst.ShowUIForms(UIDataMgr.UISalaryDetails, Room.roomWageInfo.Value));

    protected override void RegisterEvents() => Hear(Room.roomWageInfo, SetView);

    protected override void Ask() => RoomLogic.Inst.RequestRoomWageInfo();

    protected override void UpdateInfo()
    {
        m_score.Content = m_rate.Content = m_money.Content = "";
        btn_details.Node.SetActive(false);
        SetView(Room.roomWageInfo.Value);
    }

    void SetView(RespRoomWageInfo? wage)
    {
        if (wage == null)
            return;
        m_score.Content = $"{wage.Points:N0}";
        m_rate.Content = string.Create(CultureInfo.InvariantCulture, $"{wage.Rate}%");
        m_money.Content = KestroHelper.ShortSum(wage.Wage);
        btn_details.Node.SetActive(wage.Details.Count > 0);
    }
}

/// <summary>The gifts from which it comes.</summary>
public sealed class UISalaryDetails : PopupUIBase, IOpensWith<RespRoomWageInfo?>
{
    [Bind] readonly List view = null!;
    [Bind("top/text_time")] readonly Text text_time = null!;
    [Bind] readonly Text text_points = null!;

    List<RoomWageDetail> details = [];

    protected override void InitComponent() => view.Rows(() => details, static detail => detail, static (ListItem row, RoomWageDetail detail) =>
    {
        Set("text_name", detail.PropName);
        Set("text_time", TimeHelper.OwnDateTime(detail.Ts, "HH:mm"));
        Set("text_num", $"+{detail.Points:N0}");

        void Set(string name, string text) => row.Node.FindBelow(name)!.GetComponent<Text>()!.Content = text;
    });

    public void Display(RespRoomWageInfo? arg)
    {
        var wage = arg ?? new RespRoomWageInfo();
        details = wage.Details;
        text_time.Content = TimeHelper.WestFiveDateTime(TimeHelper.ServerSeconds - 24 * 60 * 60, "yyyy-MM-dd", 0);
        text_points.Content = $"{LocalizationManager.GetLocalizationData("points")}: {wage.Points:N0}";
        view.Node.SetActive(details.Count > 0);
        view.Refresh(fromTop: true);
    }
}
