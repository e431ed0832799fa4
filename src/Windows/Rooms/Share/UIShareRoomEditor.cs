using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Sends the room to friends, with a few words when the player writes any. Opened with <see cref="ShareRoomEditorData"/>.</summary>
public sealed class UIShareRoomEditor : PopupUIBase, IOpensWith<ShareRoomEditorData>
{
    const int MostLetters = 100;

    [Bind] readonly HBox heads = null!;
    [Bind] readonly RawImage img_room = null!;
    [Bind] readonly Text text_roomName = null!;
    [Bind] readonly Text text_roomid = null!;
    [Bind] readonly CRLabelWidget roomTag = null!;
    [Bind] readonly InputField inputField_Message = null!;
    [Bind] readonly Text length = null!;
    [Bind] readonly Button btnSend = null!;
    [Bind("btnSend/Text")] readonly Text send = null!;

    readonly List<HeadInfo> faces = [];
    ShareRoomEditorData? data;

    protected override void InitComponent()
    {
        faces.Add(heads.Node.GetComponentInChildren<HeadInfo>(true)!);
        Bind(btnSend, Send);
        inputField_Message.onChanged.Add(ShowLength);
    }

    void ShowLength(string words) => length.Content = $"{words.Length} / {MostLetters}";

    public void Display(ShareRoomEditorData arg)
    {
        data = arg;
        var (players, room) = (arg.players, arg.clientRoom);
        while (faces.Count < players.Length)
            faces.Add(faces[0].Node.Copy(heads.Node).GetComponent<HeadInfo>()!);
        foreach (var (place, face) in faces.Index())
        {
            face.Node.SetActive(place < players.Length);
            if (place < players.Length)
                face.Show(players[place]);
        }
        send.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_share_send"), players.Length);
        inputField_Message.SetWithoutEvent("");
        ShowLength("");
        if (CRPlazaLogic.Inst.LogicData.Labels == null)
            CRPlazaLogic.Inst.RequestLabel();
        roomTag.SetLabel(RoomLogic.Inst.LogicData.webRoomInfo.Value?.GetRoomTag() ?? 0);
        text_roomName.Content = room.GetName() ?? "";
        text_roomid.Content = $"ID {room.GetRoomIdx()}";
        img_room.LoadInPlace(room.GetRoomImage(), ResEnum.RoomPic);
    }

    void Send()
    {
        if (data is not { players: { Length: > 0 } players, clientRoom: var room })
            return;
        var picture = RoomLogic.Inst.LogicData.webRoomInfo.Value?.GetRoomImage() ?? room.GetRoomImage();
        var words = SentiChecker.Inst.ReplaceChatSenti(inputField_Message.Content.Trim());
        foreach (var friend in players)
            ChatMsgManager.WriteTo(GameData.Inst.ConvertGamePlayerToMessagePlayer(friend)!, () =>
            {
                ChatMsgManager.Inst.DealSendMsg(ChatMessageType.SHARE, new MessageContent_Share
                {
                    roomId = room.GetRoomId(),
                    roomShowID = room.GetRoomIdx(),
                    roomName = room.GetName(),
                    roomIconUrl = picture,
                });
                if (words.Length > 0)
                    ChatMsgManager.Inst.DealSendMsg(ChatMessageType.TEXT, new MessageContent_Text { msg = words });
            });
        UIManager.Inst.ToastByID("send_tips", ToastDelayType.ShortDelay);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIShareRoomEditor);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIShareRoom);
        TrackEventManager.Tag("1000031", "share", "intoroom", 1, "share_business_type", "1", "share_type", $"{(int)data.friendType}", "share_to_target", string.Join('-', players.Select(friend => friend.Idx)),
            "share_content", $"{room.GetRoomId()}", "current_page_name", "intoroom");
    }
}
