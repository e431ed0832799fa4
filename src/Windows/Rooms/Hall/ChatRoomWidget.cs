using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>A room as a card: its cover, what it is called and says, and what it is known for.</summary>
public sealed class ChatRoomWidget : Component
{
    const int LongestName = 24, LongestNotice = 40;
    const int AnyCountry = 1;

    /// <summary>The name has its line for itself, or shares it with the club.</summary>
    const float NameRoom = 396, BesideClub = 76;

    /// <summary>The clubs that did most have a tag of metal.</summary>
    static readonly string[] clubRanks = ["quality-3", "saffron", "silver", "bronze"];

    [Bind] readonly Image image = null!;
    [Bind] readonly Node vorna = null!;
    [Bind] readonly Node recomand = null!;
    [Bind] readonly Node tagMaster = null!;
    [Bind] readonly Node tagActive = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly EmojiText.EmojiText txtDesc = null!;
    [Bind] readonly CRHotWidget chatHot = null!;
    [Bind] readonly CRJoinedWidget joinedInfo = null!;
    [Bind] readonly Image flag = null!;
    [Bind] readonly CRTypeWidget chatType = null!;
    [Bind] readonly Image goNormalClub = null!;
    [Bind] readonly AutoScrollRoomEvent roomEvents = null!;
    [Bind] readonly Skeleton frame_spine = null!;
    [Bind] readonly Text clubName = null!;
    [Bind] readonly Node goWeekStar = null!;
    [Bind] readonly Node besideStar = null!;

    [field: Bind] public Button btnFollow { get; } = null!;

    long frame_id;

    public long RoomID { get; private set; }

    public void Show(RoomView room, RoomTab tab)
    {
        RoomID = room.RoomId;
        txtName.OptimizeName(room.Name, LongestName);
        txtDesc.OptimizeName(room.Notice, LongestNotice);
        chatHot.SetHot(room.OnlineCnt);
        chatHot.Node.SetActive(tab is not (RoomTab.Recently or RoomTab.Joined));
        joinedInfo.SetInfo(room);
        joinedInfo.Node.SetActive(tab == RoomTab.Joined);
        ShowOfficial(room.Official);
        chatType.SetType(room.Type);
        // A club that did much has its tag before it has a name.
        var hasName = !string.IsNullOrEmpty(room.MgName);
        goNormalClub.Node.SetActive((hasName || room.memberRanking > 0) && tab != RoomTab.Recently);
        goNormalClub.Fill = clubRanks.ElementAtOrDefault(room.memberRanking) ?? clubRanks[0];
        clubName.Content = room.MgName ?? "";
        clubName.Node.SetActive(hasName);
        txtName.Node.Size = txtName.Node.Size with { X = NameRoom - (goNormalClub.Node.ActiveSelf ? clubName.PreferredWidth + BesideClub : 0) };
        // Those where he has been are shown as they were then, and a game can be long over.
        var isNow = tab != RoomTab.Recently;
        goWeekStar.SetActive(isNow && room.WeekStarUser != 0);
        besideStar.SetActive(isNow && room.WeekStarUser != 0);
        AssetLoader.GetCountryPic(PlayerData.Inst.GetCountryData(room.Country, AnyCountry)?.flagUrl, flag);
        ShowCover(room.Image);
        SetFrame(room.Frame);
        roomEvents.Load(isNow ? room.GameInRooms : []);
    }

    /// <summary>The moving frame round its cover.</summary>
    public void SetFrame(long id)
    {
        if (frame_id == id)
            return;
        frame_id = id;
        frame_spine.Node.SetActive(false);
        if (id != 0)
            AssetBundleManager.Inst.LoadAssetBundle<RoomFrameBundle>((int)id, Node, bundle =>
            {
                if (frame_id != id)
                    return;
                frame_spine.Data = bundle.skeData;
                frame_spine.Node.SetActive(true);
                frame_spine.Play("animation", true);
            }, _ => frame_id = 0);
    }

    void ShowOfficial(int mark)
    {
        var marks = (Node[])[vorna, recomand, tagMaster, tagActive];
        for (var i = 0; i < marks.Length; i++)
            marks[i].SetActive(mark == i + 1);
    }

    void ShowCover(string? url)
    {
        image.Node.SetActive(false);
        PictureDownloader.Inst.GetRes(url, ResEnum.RoomPic, image, picture => image.Show(picture.sprite));
    }
}
