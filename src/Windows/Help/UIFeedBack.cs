/*
 * Fits FeedbackWindow to a player with an account: it names the events to hear, the requests for
 * messages, pictures and sending, and the test for his own messages.
 */
using VornaSwagger;

namespace Vorna;

/// <summary>A player writes to those who run the game, and reads their answers.</summary>
public sealed class UIFeedBack : FeedbackWindow
{
    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.onFeedbackMsgList, OnFeedbackMsgList);
        // News brings no list itself: it leads to a new request, whose answer comes through
        // onFeedbackMsgList.
        Hear(EventManager.Inst.onFeedbackMsgHasNew, AskForMessages);
    }

    protected override bool IsOwn(FeedbackMsgModelV2 message) => message.accountId == PlayerData.Inst.id;

    protected override void AskForMessages()
    {
        // Asking for the messages takes the mark for new ones away, before any answer has come.
        HallData.Inst.feedbackHasNew = false;
        PlazaHttpRequest.Inst.FeedbackMsgList(0, PageSize);
    }

    protected override Task<FilePresignedUrlModel?> PlaceForPicture(string fileName) => VornaSwaggerApi.GetFilePresignedUrl(
        new FilePresignedUrlParamModel { type = (int)S3UploadType.Feedback, fileName = fileName, deviceId = GameData.Inst.m_deviceId }).Async();

    protected override void Send(string text, string picture) => PlazaHttpRequest.Inst.FeedbackMsgAdd(0, text, picture, SendSuccess, SendFail);
}
