using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Web;

namespace Vorna.Tests;

/// <summary>Rooms and players are found by a word.</summary>
public sealed class SearchTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_word_finds_rooms_and_players_and_is_remembered()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        Find("li");
        Hand.See(UIDataMgr.UIChatSearch, "btnAdd");
        Assert.True(Hand.Shows(UIDataMgr.UIChatSearch, "nodeUser"));
        Find("%");
        Hand.See(UIDataMgr.UIChatSearch, "noResult");
        Find("Golden");
        Hand.See(UIDataMgr.UIChatSearch, "txtID");
        Hand.Tap(UIDataMgr.UIChatSearch, "btnInputClear");
        Hand.See(UIDataMgr.UIChatSearch, "chips");
        Assert.Equal(["Golden", "%", "li"], CRPlazaLogic.Inst.LogicData.SearchHistory.Value!);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIChatSearch)!.Node.FindBelow("chips")!.Children[0]);
        Hand.Tap(UIDataMgr.UIChatSearch, "txtID");
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomModel.Value?.GetName() == "Golden Mic");
        client.AssertNothingFailed();
    }

    /// <summary>One that is a top pick has a mark too, and was called official here.</summary>
    [Theory]
    [InlineData("Sunset Lounge", true)]
    [InlineData("Golden Mic", false)]
    public void Only_an_official_room_is_called_so(string name, bool isOfficial)
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        Find(name);
        Hand.See(UIDataMgr.UIChatSearch, "txtID");
        Assert.Equal(isOfficial, Hand.Shows(UIDataMgr.UIChatSearch, "official"));
    }

    [Theory]
    [InlineData("١٠٠٠٠١", "nodeRoom")]
    [InlineData("١٠٠٠", "nodeUser")]
    [InlineData("۱۰۰۰", "nodeUser")]
    public void A_number_is_understood_in_the_digits_of_every_language(string number, string found)
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        Find(number);
        Hand.See(UIDataMgr.UIChatSearch, found);
    }

    [Fact]
    public void When_half_of_the_answer_is_lost_and_the_other_half_is_empty_he_can_search_again()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        var hasRooms = false;
        EventManager.AddEvent<SearchRoomRsp>(RoomApiProtocal.SearchRoom, this, _ => hasRooms = true);
        client.Server.Play((LateAnswers late) => late.Hold(RoomApiProtocal.SearchUser));
        Find("%");
        TestApp.Until(() => hasRooms);
        client.KillServer();
        Hand.See(UIDataMgr.UIChatSearch, "netError");
    }

    [Fact]
    public void A_room_whose_picture_doesn_t_come_has_not_that_of_another_one()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        Find("Golden");
        Hand.See(UIDataMgr.UIChatSearch, "txtID");
        var card = UIManager.Inst.GetUI(UIDataMgr.UIChatSearch)!.Node.GetComponentInChildren<CRSearchWidget>()!;
        var cover = card.Node.FindBelow("imgHead")!.GetComponent<Image>()!;
        TestApp.Until(() => cover.Sprite != null);
        card.Show(new SearchRoomView { Name = "Another" });
        Assert.Null(cover.Sprite);
    }

    [Fact]
    public void Only_whoever_wears_a_twinkling_frame_is_shown_with_it()
    {
        const int dragon = 100_021, leaf = 100_011;
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatSearch, null);
        Find("li");
        Hand.See(UIDataMgr.UIChatSearch, "btnAdd");
        var users = UIManager.Inst.GetUI(UIDataMgr.UIChatSearch)!.Node.FindBelow("users")!;
        var before = users.Children.Count;
        Show(dragon);
        TestApp.Until(() => Twinkles(users[0]));
        // More than were found before.
        Show([dragon, .. Enumerable.Repeat(leaf, before)]);
        TestClient.Settle();
        Hand.Draw("twinkling");
        Assert.True(Twinkles(users[0]));
        Assert.DoesNotContain(users.Children.Skip(1), Twinkles);

        static bool Twinkles(Node row) => row.FindBelow("frame")!.GetComponentsInChildren<Skeleton>().Any();

        void Show(params int[] frames) => users.ShowRows([.. frames.Select(static frame => new UserView { Id = 1, Name = "Lina", SkinId = frame })],
            static (row, user) => row.GetComponent<SearchUserItem>()!.Show(user));
    }

    static void Find(string word)
    {
        Hand.Tap(UIDataMgr.UIChatSearch, "input");
        UIManager.Inst.GetUI(UIDataMgr.UIChatSearch)!.Node.GetComponentInChildren<InputField>()!.Content = "";
        Keys.Type(word);
        Keys.Press("Return");
    }
}
