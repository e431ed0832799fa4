using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Who was drawn by the last wheel of the room.</summary>
public sealed class UICRTurntableResult : MovePopup, IOpensWith<TurntableResultsRes>
{
    [Bind] readonly List people = null!;
    [Bind] readonly Node count = null!;
    [Bind] readonly Text txt_num = null!;

    TurntableResultsRes data = new();

    protected override void InitComponent() => people.Rows(() => data.Users, static drawn => drawn.serialNum, static (ListItem row, TurntableResultsModel drawn) =>
    {
        row.Node.Find("number")!.GetComponent<Text>()!.Content = drawn.serialNum.ToString(CultureInfo.InvariantCulture);
        row.GetComponentInChildren<HeadInfo>()!.Show((int)drawn.User.Userid, drawn.User.headPhoto, drawn.User.headStyle);
        row.Node.Find("txtName")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(drawn.User.Name ?? "", 16, maxWidth: 480);
        row.Node.Find("txtTime")!.GetComponent<Text>()!.Content = TimeHelper.OwnDateTime(drawn.resultAt, "HH:mm");
    });

    public void Display(TurntableResultsRes results)
    {
        data = results;
        count.SetActive(results.Users.Count > 0);
        txt_num.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("spin_drawn"), results.Users.Count);
        people.Refresh(fromTop: true);
    }
}
