using System.Globalization;
using Vorna;
using Web;

namespace ChatRoom;

// The club of the room's members, games that people play there, and what the house wants to know of newcomers.
public sealed partial class RoomLogic
{
    /// <summary>So many days after he came somebody is still a newcomer.</summary>
    const int NewcomerDays = 6;

    // The club

    public void RequestMemberGroupInfo(Action<RespMemberGroupInfo>? success) =>
        RoomApi.RequestMemberGroupInfo(new ReqMemberGroupInfo { roomId = LogicData.roomId }).Then(success);

    public void RequestMemberRanking(Action<RespMGMemberRanking>? success) =>
        RoomApi.RequestMemberRanking(new ReqMGMemberRanking { roomId = LogicData.roomId }).Then(success);

    /// <summary>The player has seen that his club has reached this level.</summary>
    public void NoticedLevelUp(int level, Action<RespMGNoticedLevelUp>? success) =>
        RoomApi.NoticedLevelUp(new ReqMGNoticedLevelUp { roomId = LogicData.roomId, noticedLevel = level }).Then(success);

    public void RequestMGGlobalRanking(Action<RespMGGlobalRanking>? success, Action? failure = null) =>
        RoomApi.GlobalRoomContribRank(new ReqMGGlobalRanking { roomId = LogicData.roomId }).Then(reply =>
        {
            LogicData.roomGlobalRoomView.ForceValue = new ClientGlobalRoomControl(reply);
            success?.Invoke(reply);
        }).Catch(_ => failure?.Invoke());

    public static void RequestRoomTask(long roomId, Action<RespMgRoomTask?> callback) =>
        Ask<ReqMgRoomTask, RespMgRoomTask>(RoomApiProtocal.mg_room_task, new ReqMgRoomTask { RoomId = roomId }).Then(callback).Catch(_ => callback(null));

    public static void RequestRoomTaskAward(long roomId, int taskType, int stageId, Action<RespMgRoomTaskAward?> callback) =>
        Ask<ReqMgRoomTaskAward, RespMgRoomTaskAward>(RoomApiProtocal.mg_room_task_award, new ReqMgRoomTaskAward { RoomId = roomId, TaskType = taskType, StageId = stageId })
            .Then(callback).Catch(_ => callback(null));

    // Games

    public void RequestLightingGameDetail(long uid, string uuid, Action<bool, RespLightingGameDetail?> success) =>
        Ask<ReqLightingGameDetail, RespLightingGameDetail>(RoomApiProtocal.LightingGameDetail, new ReqLightingGameDetail { RoomId = LogicData.roomId, UserId = uid, Uuid = uuid })
            .Then(reply => success(true, reply)).Catch(_ => success(false, null));

    public static void RequestRoomGuessGameConfig() =>
        Ask<ReqRoomGuessGameConfig, RespRoomGuessGameConfig>(RoomApiProtocal.guess_game_config, new ReqRoomGuessGameConfig())
            .Then(static reply => GuessedNumberLogic.Inst.LogicData.config.Value = reply);

    /// <param name="val">Whether the player takes part in truth or dare.</param>
    /// <param name="success">Whether it worked, and whether he does now.</param>
    public void UpdateTruthDareSetting(bool val, Action<bool, bool>? success)
    {
        const int takesPart = 0, looksOn = 1;
        Ask<ReqUpdateTruthDareSetting, RespUpdateTruthDareSetting>(RoomApiProtocal.update_truth_dare_setting, new ReqUpdateTruthDareSetting { Val = val ? takesPart : looksOn }).Then(reply =>
        {
            foreach (var self in (ClientUserModel?[])[LogicData.userModel.Value, LogicData.GetUserModelByUid(PlayerData.Inst.id)])
                self?.TruthDare = reply.Val == takesPart;
            LogicData.UpdateTruthDareListById(PlayerData.Inst.id);
            success?.Invoke(true, reply.Val == takesPart);
        }).Catch(_ => success?.Invoke(false, false));
    }

    // What the house wants to know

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
                    UIManager.Inst.ShowUIForms(UIDataMgr.UIAssessmentStar);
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
