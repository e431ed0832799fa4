using System.Globalization;
using Vorna;
using Vorna.Engine;
using Vorna.Promise;
using Web;

namespace ChatRoom;

// What the screens of a room ask its web service. An answer is for the room in which it was asked, and for what its window showed then.
public sealed partial class RoomLogic
{
    const int Reads = 0, Writes = 1;
    const string Separator = "_";

    readonly RoomActivityCache _roomActivityCache = new();

    static Promise<TReply> Ask<TRequest, TReply>(string path, TRequest request) where TRequest : class where TReply : class =>
        RoomClient.CreatePromise<TRequest, TReply>(request, RoomDefine.RoomApiUrl, path);

    /// <summary>For what a room is asked, but the player wants wherever he is by then: what he has won or paid.</summary>
    static Promise<TReply> AskForAnywhere<TRequest, TReply>(string path, TRequest request) where TRequest : class where TReply : class =>
        RoomClient.CreatePromise<TRequest, TReply>(request, RoomDefine.RoomApiUrl, path, isForAnywhere: true);

    /// <inheritdoc cref="Promise{TReply, Exception}.For"/>
    static void Ask<TRequest, TReply>(Component asker, string path, TRequest request, Action<TReply>? success) where TRequest : class where TReply : class =>
        Ask<TRequest, TReply>(path, request).For(asker).Then(success);

    static int CodeOf(Exception refusal) => int.TryParse(refusal.Message, CultureInfo.InvariantCulture, out var code) ? code : 0;

    /// <summary>What is known of the sign that leads to activities; asked for once a minute at most.</summary>
    sealed class RoomActivityCache : IUserData<RespActivityIcon>;

    public void RequestRoomActivityActive(Component behaviour, bool forceUpdate, Action<RespActivityIcon?>? success)
    {
        // Two signs ask when the hall of rooms opens, and the answer is still on its way.
        if (!forceUpdate && !_roomActivityCache.NeedUpdate && _roomActivityCache.Value is { } known)
        {
            success?.Invoke(known);
            return;
        }
        Ask<ReqActivityIcon, RespActivityIcon>(RoomApiProtocal.activity_icon, new ReqActivityIcon()).Then(reply =>
        {
            _roomActivityCache.Value = reply;
            if (behaviour.Alive() != null)
                success?.Invoke(reply);
        });
    }

    public void RequestMicSwapConfig(Action<RespMicSwapConfig>? success)
    {
        LogicData.IsMicSwapOpen = false;
        Ask<ReqMicSwapConfig, RespMicSwapConfig>(RoomApiProtocal.mic_swap_config, new ReqMicSwapConfig()).Then(reply =>
        {
            LogicData.IsMicSwapOpen = reply.MicSwapOn == RespMicSwapConfig.Status.On;
            success?.Invoke(reply);
        });
    }

    public void RequestRoomActivity()
    {
        if (LogicData.roomId != 0)
            RoomApi.RoomActivity(new ReqRoomActivity { RoomIdx = LogicData.roomId }).Then(reply => LogicData.roomActivity.Value = reply.ActivityLists);
    }

    // What the house wants to know

    /// <summary>So many days after he came somebody is still a newcomer.</summary>
    const int NewcomerDays = 6;

    /// <summary>Notes once that a newcomer gives gifts in rooms, and that he still does on the day after he came.</summary>
    public static void CheckGiftEvent()
    {
        if (PlayerData.Inst.RegisterDays > NewcomerDays)
            return;
        if (!PlayerPrefsUtil.GetBoolWithID(PPDefine.FIRST_CRGIFT_LOG, false, Separator))
            Ask<ReqFirstRoomGift, RespFirstRoomGift>(RoomApiProtocal.first_room_gift, new ReqFirstRoomGift()).Then(static reply =>
            {
                if (reply.FirstGift)
                    Note("gg_room_gifts", PPDefine.FIRST_CRGIFT_LOG, reply.PropId.ToString(CultureInfo.InvariantCulture));
            });
        if (!PlayerPrefsUtil.GetBoolWithID(PPDefine.SECOND_CRGIFT_LOG, false, Separator))
            Ask<ReqNextDayRoomGift, RespNextDayRoomGift>(RoomApiProtocal.next_day_gift, new ReqNextDayRoomGift()).Then(static reply =>
            {
                if (reply.NextDayAction)
                    Note("gg_room_gifts_2nd_day", PPDefine.SECOND_CRGIFT_LOG);
            });
    }

    static void Note(string what, string key, string value = "")
    {
        if (value.Length > 0)
            AnalyticsUtils.SendEvent(what, new VornaSwagger.KeyValueParam { Key = "gift_id", Value = value });
        else
            AnalyticsUtils.SendEvent(what);
        PlayerPrefsUtil.SetBoolWithID(key, true, Separator);
    }

    /// <summary>Asks for a rating, if the house thinks that it is a good moment.</summary>
    public static void CommentPopup()
    {
        if (!PlayerData.Inst.isGoogleCommented)
            Ask<ReqCommentPopup, RespCommentPopup>(RoomApiProtocal.comment_popup, new ReqCommentPopup()).Then(static reply =>
            {
                if (reply.Pop)
                    UIManager.Inst.WhenNotReading(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentStar));
            });
    }

    /// <summary>Where pictures from rooms may be put for a while.</summary>
    public static async Task<RespS3UploadInfo?> RequestS3UploadInfo(ReqS3UploadInfo.UploadType type, Action<bool, RespS3UploadInfo?>? success)
    {
        var place = await RoomApi.RoomS3UploadInfo(new ReqS3UploadInfo { upload_type = (int)type }).Async();
        success?.Invoke(place != null, place);
        return place;
    }

    /// <summary>A picture of a seat's camera lies where the house can look at it.</summary>
    public static void TextureUpload(ReqUpStreamImg req, Action<bool>? success) => Tell<ReqUpStreamImg, RespUpStreamImg>(RoomApiProtocal.up_stream_img, req, success);

    public static void UpAction(string jsonData, Action<bool>? success) => Tell<ReqUpAction, RespUpAction>(RoomApiProtocal.up_action, new ReqUpAction { Msg = jsonData }, success);

    static void Tell<TRequest, TReply>(string path, TRequest request, Action<bool>? success) where TRequest : class where TReply : class =>
        Ask<TRequest, TReply>(path, request).Then(_ => success?.Invoke(true)).Catch(_ => success?.Invoke(false));
}
