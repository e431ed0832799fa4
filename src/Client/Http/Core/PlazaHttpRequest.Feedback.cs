using System.Text;
using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna;

// What players write to those who run the game, reports about others, and the speed of the line.
public sealed partial class PlazaHttpRequest
{
    const int FeedbackStored = 110001, ReportPicture = 3;

    /// <summary>What the last download brought; the next upload sends it back.</summary>
    public static string? DownLoadText { get; private set; }

    // Feedback of a player

    public void FeedbackMsgAdd(int parentMsgId, string msg, string m_imagepath, Action? success = null, Action? failAction = null) =>
        VornaSwaggerApi.FeedbackMsgAdd(new FeedbackAddV2ParamModel
        {
            parentMsgId = parentMsgId,
            phoneModel = Device.Model,
            imgUrl = m_imagepath,
            content = msg,
            userAgent = GameData.Inst.GetUserAgent(),
        }).Then(_ =>
        {
            if (msg.Length > 0)
                FeedbackMsgList(0, 10);
            UIManager.Inst.MakeSpecifyToast("ids_toast_sendSuccess");
            success?.Invoke();
        }).Catch(_ =>
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_sendFail");
            failAction?.Invoke();
        });

    public void FeedbackMsgList(int pageIndex, int pageSize) =>
        Send(HttpHead.AccountUrl + "/VornaGame/SundryInfo/FeedbackMsgList", new JsonObject { ["pageIndex"] = pageIndex, ["pageSize"] = pageSize }, requestType: RequestType.Post,
            success: reply => OnFeedback(reply, EventManager.Inst.onFeedbackMsgList.Invoke));

    public void FeedbackMsgHasNew() => VornaSwaggerApi.FeedbackMsgHasNew().Then(hasNew =>
    {
        HallData.Inst.feedbackHasNew = hasNew;
        if (hasNew)
            EventManager.Inst.onFeedbackMsgHasNew.Invoke();
    });

    // Feedback before anybody is logged in

    public void LoginFeedbackMsgAdd(string contactStr, string msg, string imaurl, Action? success = null, Action? fail = null)
    {
        var data = GameData.Inst;
        Send(HttpHead.AccountUrl + "/VornaGame/SundryInfo/FeedbackMsgAddByContact", new JsonObject
        {
            ["phoneModel"] = Device.Model,
            ["deviceId"] = data.m_deviceId,
            ["content"] = msg,
            ["languageId"] = LanguageManager.Inst.LangID,
            ["plateType"] = (int)data.m_deviceType,
            ["imgUrl"] = imaurl,
            ["contact"] = contactStr,
            ["enterMsg"] = "",
            ["userAgent"] = data.GetUserAgent(),
        }, reply =>
        {
            if (CodeOf(reply) is not (FeedbackStored or ErrorCodeDefine.Success))
            {
                Fail();
                return;
            }
            if (msg.Length > 0)
                GetFeedbackMsgListByDeviceId(0, 10);
            UIManager.Inst.MakeSpecifyToast("ids_toast_sendSuccess");
            success?.Invoke();
        }, _ => Fail(), RequestType.Post);

        void Fail()
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_sendFail");
            fail?.Invoke();
        }
    }

    public void GetFeedbackMsgListByDeviceId(int pageIndex, int pageSize) =>
        Send(HttpHead.AccountUrl + HttpV2.FeedbackMsgListByDeviceId, new JsonObject { ["pageIndex"] = pageIndex, ["pageSize"] = pageSize, ["deviceId"] = GameData.Inst.m_deviceId },
            requestType: RequestType.Post, success: reply => OnFeedback(reply, EventManager.Inst.onLoginFeedbackMsgList.Invoke));

    static void OnFeedback(JsonObject reply, Action<List<FeedbackMsgModelV2>> tell)
    {
        if (CodeOf(reply) != ErrorCodeDefine.Success)
            UIManager.Inst.ToastErrorByID(CodeOf(reply));
        else
            tell([.. (JsonText.Read<List<FeedbackMsgModelV2>>(reply["data"]?.ToJsonString()) ?? []).OrderByDescending(static message => message.feedbackTimeSpan)]);
    }

    // Reports about others. One whose picture can't be sent stays without it.

    public void SendReport(ReportParamModel param, string reportImage, Action? sent = null) => VornaSwaggerApi.SendReport(param).Then(report =>
    {
        sent?.Invoke();
        UploadReportImageToS3(report, reportImage);
    });

    void UploadReportImageToS3(ReportModel? node, string imageUrl)
    {
        if (node == null || imageUrl.Length == 0)
            return;
        VornaSwaggerApi.GetFilePresignedUrl(new FilePresignedUrlParamModel { type = ReportPicture, deviceId = GameData.Inst.m_deviceId, fileName = Path.GetFileName(imageUrl) }).Then(async place =>
        {
            if (place is { presignedUrl: { } url, fileKey: { } key } && await S3Utils.S3Upload(imageUrl, url))
                UpdateReportImage(node.reportId, key);
        });
    }

    static void UpdateReportImage(int reportId, string imageUrl) => VornaSwaggerApi.SetReportPicUrl(new ReportPicParamModel { reportId = reportId, imageUrl = imageUrl });

    // Sharing, and the speed of the line

    public void SendShareStatistic(ShareType type, SharePathType sharePath) =>
        Send(HttpHead.ClogUrl + HttpV2.ShareStatistic, new JsonObject { ["type"] = (int)type, ["sharePath"] = (int)sharePath, ["isIos"] = false, ["downLoadChannelId"] = 2 }, requestType: RequestType.Post);

    public void SendMeshNetworkUploadSpeed() =>
        Send(HttpHead.ClogUrl + HttpV2.MeshNetworkUploadSpeed, new JsonObject { ["upLoadFile"] = DownLoadText }, requestType: RequestType.Post,
            success: static reply => EventManager.Inst.MeshNetworkUploadSpeed.Invoke(true, CodeOf(reply) == ErrorCodeDefine.Success),
            fail: static _ => EventManager.Inst.MeshNetworkUploadSpeed.Invoke(true, false));

    public void SendMeshNetworkDownloadSpeed() =>
        Send(HttpHead.ClogUrl + HttpV2.MeshNetworkDownloadSpeed, null, requestType: RequestType.Post,
            success: static reply =>
            {
                var passed = CodeOf(reply) == ErrorCodeDefine.Success;
                DownLoadText = (reply["data"] as JsonObject)?["data"]?.ToString() ?? DownLoadText;
                EventManager.Inst.MeshNetworkDownloadSpeed.Invoke(true, passed, passed ? Encoding.UTF8.GetByteCount(reply.ToJsonString()) : 0);
            },
            fail: static _ => EventManager.Inst.MeshNetworkDownloadSpeed.Invoke(true, false, 0));
}

public enum SharePathType
{
    None = 0,
    Facebook = 1,
    WhatsApp = 2,
    Other = 3,
    SaveImage = 4,
    All = 5,
}
