using ChatRoom;
using SkiaSharp;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The player sends the room in which he is to his friends.</summary>
public sealed class ShareTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_friend_who_is_sent_a_room_comes_there()
    {
        const long House = 100_001;
        TestClient.LogIn();
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        var me = PlayerData.Inst.id;
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value);
        var friends = client.Server.Play((ComputerPlayers players) => players.All())
            .Where(player => RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(player.Id) == null).Take(3).ToArray();
        foreach (var friend in friends)
            client.Server.Play((Friendships friendships) => friendships.Join(me, friend.Id));
        TestApp.Until(() => friends.All(friend => GameData.Inst.IsFriend(friend.Id, false)));

        Hand.Tap(UIDataMgr.UIChatRoom, "share");
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_gameFriend");
        Hand.See(UIDataMgr.UIShareRoom, "Item");
        foreach (var row in UIManager.Inst.GetUI(UIDataMgr.UIShareRoom)!.Node.GetComponentsInChildren<ShareRoomRow>().ToArray())
            Pointer.Tap(row.Node);
        Hand.See(UIDataMgr.UIShareRoom, "btn_share");
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_share");
        Hand.Type(UIDataMgr.UIShareRoomEditor, "inputField_Message", "Sing with us tonight!");
        Hand.See(UIDataMgr.UIShareRoomEditor, "btnSend");
        Hand.Tap(UIDataMgr.UIShareRoomEditor, "btnSend");
        TestApp.Until(() => friends.Any(friend => RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(friend.Id) != null), speed: 10);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_friend_who_is_sent_the_room_sees_the_picture_that_it_has_just_got()
    {
        Door.EnterOwnRoom();
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        var friend = client.Server.Play((ComputerPlayers players) => players.All()).First();
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(friend.Id, false));
        using var folder = new TemporaryFolder();
        var file = Path.Combine(folder.Path, "picture.png");
        using (var picture = new SKBitmap(600, 600))
        using (var bytes = picture.Encode(SKEncodedImageFormat.Png, 100))
            File.WriteAllBytes(file, bytes.ToArray());

        GivenFiles.Dialog = (_, _) => Task.FromResult(new FileAnswer(true, file));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIUpload, new RoomUpload());
        Hand.Tap(UIDataMgr.UIUpload, "Photos");
        TestApp.Until(static () => Scene.FindComponent<ImageCropper>() != null);
        TestApp.Run(0.5);
        var before = Room.GetRoomImage();
        Pointer.Tap(Scene.FindComponent<ImageCropper>()!.Node.FindBelow("confirm")!);
        TestApp.Until(() => Room.GetRoomImage() != before);
        TestClient.Settle();

        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareRoomEditor, new ShareRoomEditorData(FriendType.Game, [GameData.Inst.GetGameFriendById(friend.Id)!], Room));
        Hand.See(UIDataMgr.UIShareRoomEditor, "btnSend");
        Hand.Tap(UIDataMgr.UIShareRoomEditor, "btnSend");
        MessageContent_Share? card = null;
        TestApp.Until(() => (card = ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(friend.Id), 0, 50)
            .Select(static message => IPrivateMessage.Read(ChatMessageType.SHARE, message.body)?.GetContent()).OfType<MessageContent_Share>().FirstOrDefault()) != null);
        using var browser = new HttpClient();
        using var seen = SKBitmap.Decode(TestApp.Await(browser.GetByteArrayAsync(card!.roomIconUrl, TestContext.Current.CancellationToken)));
        Assert.NotNull(seen);
    }

    /// <summary>The list of those with whom he can share his room.</summary>
    Node ShareWith(int friends)
    {
        Door.EnterOwnRoom();
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        var players = client.Server.Play(static (ComputerPlayers computers) => computers.All()).Take(friends).ToArray();
        foreach (var friend in players)
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend.Id));
        TestApp.Until(() => players.All(friend => GameData.Inst.IsFriend(friend.Id, false)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareRoom);
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_gameFriend");
        Hand.See(UIDataMgr.UIShareRoom, "Item");
        return Hand.Part(UIDataMgr.UIShareRoom, "otherSelectFriends")!;
    }

    [Fact]
    public void Whoever_shares_his_room_just_when_his_friends_change_places_sends_it_to_no_other()
    {
        var list = ShareWith(friends: 3);
        var row = list.GetComponentInChildren<List>()!.ShownItem(0)!.Node;
        FrameContext.Post(() => list.GetComponent<UISelectFriends>()!.Show([.. GameData.Inst.friendList.gameFriends.OrderDescending(Comparer<GameHall.PlayerShowInfo>.Create(KestroHelper.SortFriendList))]));
        TestApp.Run(0.2);
        Pointer.Tap(row.LocalToWorld(row.Rect.Centre));
        Assert.Empty(list.GetComponent<UISelectFriends>()!.selectFriends);
        TestApp.Until(() => !Surprise.IsAt(row));
        Pointer.Tap(row.LocalToWorld(row.Rect.Centre));
        Assert.Single(list.GetComponent<UISelectFriends>()!.selectFriends);
    }

    [Fact]
    public void The_list_of_friends_to_share_with_begins_at_its_start_each_time()
    {
        const int friends = 24;
        var list = ShareWith(friends).GetComponentInChildren<List>()!;
        list.MoveTo(friends - 1);
        Assert.Null(list.ShownItem(0));
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_return");
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_gameFriend");
        Hand.See(UIDataMgr.UIShareRoom, "Item");
        Assert.NotNull(list.ShownItem(0));
    }

    static ClientRoomView Room => RoomLogic.Inst.LogicData.roomModel.Value!;
}
