using ChatRoom;
using Enums;
using Net.Message;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>The line to the chat rooms: frames what leaves, hands on what comes, drops what comes twice and acknowledges what asks for it.</summary>
sealed class RoomSocketThread(string url, RoomNet owner) : SocketThread(url)
{
    const int HistoryCount = 20;

    readonly byte[] defaultHeartMsg = RoomSocketHelper.CreateRoomSendMsg(Pck.Heart, Messages.Encode(new Ping()));
    readonly List<(int Command, long Time)> messegeHistory = [];
    long lastSequence;

    volatile bool isAuthed;

    /// <summary>On this line the rooms know who the player is.</summary>
    public bool IsAuthed
    {
        get => isAuthed;
        set => isAuthed = value;
    }

    /// <summary>He has told the rooms also where he is. What he has asked meanwhile would be refused before: it is for somebody who is there.</summary>
    bool hasReturned;

    /// <summary>Who has told the rooms here that he is there, if anybody.</summary>
    public int Player { get; set; }

    protected override bool bAuthed => IsAuthed;

    protected override bool MaySend => IsAuthed && hasReturned;

    protected override int ReconnectMaxTimes => 2;

    public void SendMsg(Pck cmd, byte[] data, Action<object?>? success, Action<int>? fail) =>
        SendFrame((int)cmd, RoomSocketHelper.CreateRoomSendMsg(cmd, data), success, fail);

    /// <summary>Leaves ahead of what waits.</summary>
    public void SendFirst(Pck cmd, byte[] data) => SendAhead((int)cmd, RoomSocketHelper.CreateRoomSendMsg(cmd, data), Surprise.Cause);

    public void SendAuth(byte[] data, long cause) => SendAhead((int)Pck.Authentication, RoomSocketHelper.CreateRoomSendMsg(Pck.Authentication, data), cause);

    public void SendAck(int ack, long seqId, long time)
    {
        if (ack > 0)
            SendMsg(Pck.Ack, Messages.Encode(new AckReq { msgHead = ack, Time = time, seqId = seqId }), null, null);
    }

    protected override void SendHeart() => SendNow(defaultHeartMsg);

    protected override void OnStartConnect() => owner.OnStartConnect();

    protected override void OnConnected() => owner.OnConnected();

    protected override void OnDisConnected()
    {
        IsAuthed = hasReturned = false;
        owner.OnDisConnected(this);
    }

    protected override void OnConnectError(Exception error)
    {
        IsAuthed = false;
        owner.OnConnectError(this, error);
    }

    protected override void HandleBinary(byte[] bytes)
    {
        if (!Messages.TryDecode<BusinessRes>(bytes, out var message))
            return;
        var command = (Pck)message.Msghead;
        var isSuccess = message.Code == (int)Code.Succ;
        if (command == Pck.Heart)
        {
            HearHeart();
            return;
        }
        // A refusal says so only inside.
        if (command == Pck.Authentication && isSuccess && Messages.TryDecode<AuthRes>(message.Body, out var answer) && answer.Code == (int)Code.Succ)
            IsAuthed = true;

        var cause = TakeCause(message.Msghead);
        if (message.Body == null && !isSuccess)
        {
            if ((Code)message.Code is Code.ChannelInvalid or Code.PchatNotFriend)
                Loom.QueueOnMainThread(() => RoomToast.ShowRoomToast(message.Code));
            MessageManager.Inst.DispatchGatewayError<RoomMessageBody>(message.Msghead, message.Code, command.ToString(), cause);
            ReceiveCall(message.Msghead, false, message.Code, null);
            return;
        }

        // A repeat has been handled, but its acknowledgement may have been lost.
        if (!IsRepeat(message))
        {
            var decoded = MessageManager.Inst.DispatchMessage<RoomMessageBody>(message.Msghead, message.Body, out _, message.Code, message.Ack, command.ToString(), cause);
            ReceiveCall(message.Msghead, isSuccess, message.Code, decoded);
        }
        // Behind the one who says where he is.
        if (command == Pck.Authentication)
            Loom.QueueOnMainThread(() => Note(() => hasReturned = IsAuthed));
        if (command != Pck.PCHATPullMsg)
            SendAck(message.Ack, NextSequence(), message.Time);
    }

    bool IsRepeat(BusinessRes message)
    {
        var key = (message.Msghead, message.Time);
        if (messegeHistory.Contains(key))
            return true;
        if (message.Time <= 0)
            return false;
        messegeHistory.Insert(0, key);
        if (messegeHistory.Count > HistoryCount)
            messegeHistory.RemoveAt(HistoryCount);
        return false;
    }

    /// <summary>The server's clock, but never the same number twice.</summary>
    long NextSequence() => lastSequence = Math.Max(lastSequence + 1, TimeHelper.ServerMilliseconds);
}

public static class RoomSocketHelper
{
    public static byte[] CreateRoomSendMsg(Pck cmd, byte[] data) => RoomFrameCodec.Frame((int)cmd, data, DeploymentSettings.Current);
}
