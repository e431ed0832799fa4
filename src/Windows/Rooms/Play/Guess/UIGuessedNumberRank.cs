using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Who has won most at the wheel of numbers in a week, and in which rooms.</summary>
public sealed class UIGuessedNumberRank : FixedUIBase
{
    const int OnPodium = 3, Days = 6;

    sealed record Place(long Player, string? Name, string? Picture, long Won);

    [Bind] readonly TabGroup tab = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_updateTime = null!;
    [Bind("podium/*")] readonly Node[] podium = null!;
    [Bind] readonly List places = null!;
    [Bind] readonly Text Empty = null!;
    [Bind] readonly Button btn_close = null!;

    List<Place>? rest;

    static GuessedNumberData Data => GuessedNumberLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        // A page closes the boxes before it, so the wheel is opened anew.
        Bind(btn_close, () =>
        {
            CloseUIForm();
            UIHelper.ShowInRoom(UIDataMgr.UIGuessedNumber);
        });
        tab.OnValueChanged.Add(_ => ShowFromTop());
        places.Rows(() => rest, static place => place, static (ListItem row, Place place, int index) =>
        {
            row.Node.Find("text_rank")!.GetComponent<Text>()!.Content = (index + OnPodium + 1).ToString(CultureInfo.InvariantCulture);
            Fill(row.Node, place);
        });
    }

    protected override void RegisterEvents()
    {
        Hear(Data.UserRank, _ => Show());
        Hear(Data.RoomRank, _ => Show());
    }

    protected override void UpdateInfo()
    {
        tab.index = 0;
        ShowFromTop();
    }

    void ShowFromTop()
    {
        Show();
        places.MoveTo(0);
    }

    protected override void Ask()
    {
        text_time.Content = TimeHelper.Range(TimeHelper.DateNow.AddDays(-Days), TimeHelper.DateNow);
        GuessedNumberLogic.RequestUserRank();
        GuessedNumberLogic.RequestRoomRank();
    }

    void Show()
    {
        var isOfRooms = tab.index == 1;
        var at = isOfRooms ? Data.RoomRank.Value?.lastAt : Data.UserRank.Value?.lastAt;
        text_updateTime.Content = at == null ? "" : Say("gn_updated", TimeHelper.OwnDateTime(at.Value, "dd/MM HH:mm"));
        Place[] all = isOfRooms
            ? [.. (Data.RoomRank.Value?.Ranks ?? []).Select(static room => new Place(0, room.roomName, room.roomPic, room.winDiamond))]
            : [.. (Data.UserRank.Value?.Ranks ?? []).Select(static user => new Place(user.userId, user.Nickname, user.headUrl, user.winDiamond))];
        foreach (var (index, step) in podium.Index())
        {
            step.SetActive(index < all.Length);
            if (index < all.Length)
                Fill(step, all[index]);
        }
        rest = at == null ? null : [.. all.Skip(OnPodium)];
        Empty.Key = all.Length == 0 ? "gn_no_winner" : "gn_few_winners";
        places.Refresh();
    }

    static void Fill(Node node, Place place)
    {
        node.GetComponentInChildren<HeadInfo>()!.Show((int)place.Player, place.Picture);
        node.FindBelow("text_name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(place.Name ?? "", 16, maxWidth: 420);
        node.FindBelow("text_count")!.GetComponent<Text>()!.Content = KestroHelper.ShortSum(place.Won);
    }
}
