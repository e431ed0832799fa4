using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A conversation with those who run the game. What is written, and the picture that goes with it, stay until they have arrived.</summary>
public abstract class FeedbackWindow : PopupUIBase
{
    protected const int PageSize = 10;

    const int LongestText = 300, LongestWait = 60;
    const float PickPause = 1, WholeWidth = 1016, BesidePicture = 772;

    [Bind] readonly List m_msgloopListView = null!;
    [Bind("SendMsg")] readonly InputField m_sendMsg = null!;
    [Bind("count")] readonly Text m_count = null!;
    [Bind("SendBtn")] readonly Button m_sendBtn = null!;
    [Bind("photo")] readonly Button m_openPhoto = null!;
    [Bind("showimg")] readonly Image m_upImage = null!;
    [Bind("Delet")] readonly Button btnDelet = null!;

    List<FeedbackMsgModelV2>? m_msgLsit;
    string uploadFileUrl = "";
    double nextPick;

    protected bool HasText => !string.IsNullOrWhiteSpace(m_sendMsg.Content);

    protected virtual bool CanSend => HasText;

    protected abstract bool IsOwn(FeedbackMsgModelV2 message);

    protected abstract void AskForMessages();

    protected abstract Task<FilePresignedUrlModel?> PlaceForPicture(string fileName);

    /// <summary>Says what is missing before anything is sent.</summary>
    protected virtual bool Check() => true;

    protected abstract void Send(string text, string picture);

    protected override void InitComponent()
    {
        m_msgloopListView.Rows(() => m_msgLsit, static message => (message.msgId, message.feedbackTimeSpan, message.isOther), (FeedBackMsgItem row, FeedbackMsgModelV2 message, int place) => row.SetItemData(message, place == 0 ? null : m_msgLsit![place - 1]),
            message => IsOwn(message) ? "ItemBlueprintSelf" : "ItemBlueprintOnther");
        m_sendMsg.onChanged.Add(_ => OnMsgChanged());
        Bind(m_sendBtn, OnSendClick);
        Bind(m_openPhoto, SelectPhoto);
        Bind(btnDelet, OnDeletCall);
    }

    protected override void RegisterEvents() => Hear(EventManager.Inst.DateChanged, m_msgloopListView.Refresh);

    protected override void UpdateInfo()
    {
        CLogPost.Inst.PostLocalInfo();
        m_msgLsit = null;
        m_msgloopListView.Refresh();
        Clear();
        AskForMessages();
    }

    // What was said, the newest below

    protected void OnFeedbackMsgList(List<FeedbackMsgModelV2> newestFirst)
    {
        m_msgLsit = [.. Enumerable.Reverse(newestFirst)];
        m_msgloopListView.GoOn(toEnd: true);
    }

    // Writing

    protected void UpdateSendButton() => m_sendBtn.Interactable = CanSend;

    void OnMsgChanged()
    {
        var length = HasText ? Math.Min(KestroHelper.GetEmojiTextLength(m_sendMsg.Content), LongestText) : 0;
        m_count.Content = string.Create(CultureInfo.InvariantCulture, $"{length}/{LongestText}");
        UpdateSendButton();
    }

    void SelectPhoto()
    {
        if (Clock.RealTime < nextPick)
            return;
        nextPick = Clock.RealTime + PickPause;
        NativeCall.OpenPhoto(this, UpdatePicture);
    }

    void UpdatePicture(byte[] bytes, string path)
    {
        OnDeletCall();
        uploadFileUrl = PictureDownloader.Inst.SaveImageBytes(bytes, path, ResEnum.Feedback);
        m_upImage.Sprite = Pictures.Decode(bytes) is { } picture ? new Sprite(picture) : null;
        ShowPicture(true);
    }

    void OnDeletCall()
    {
        uploadFileUrl = "";
        m_upImage.Sprite?.Texture.Dispose();
        m_upImage.Sprite = null;
        ShowPicture(false);
    }

    void ShowPicture(bool isThere)
    {
        m_upImage.Node.SetActive(isThere);
        btnDelet.Node.SetActive(isThere);
        m_sendMsg.Node.Size = m_sendMsg.Node.Size with { X = isThere ? BesidePicture : WholeWidth };
    }

    void Clear()
    {
        m_sendMsg.SetWithoutEvent("");
        OnMsgChanged();
        OnDeletCall();
    }

    // Sending

    async void OnSendClick()
    {
        if (Intel.NetworkReachability == NetworkReachability.None)
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_sendFail");
            return;
        }
        if (!Check())
            return;
        m_sendBtn.Interactable = false;
        UIManager.Inst.ShowBigLoading(LongestWait, des: "ids_toast_moment");
        var text = m_sendMsg.Content;
        if (await SendPicture() is { } picture)
        {
            Send(text, picture);
            return;
        }
        UIManager.Inst.MakeSpecifyToast("ids_toast_sendFail");
        SendFail();
    }

    /// <summary>The key under which the server knows the picture now: "" without one, null when it could not be sent.</summary>
    async Task<string?> SendPicture()
    {
        if (uploadFileUrl.Length == 0)
            return "";
        var place = await PlaceForPicture(Path.GetFileName(uploadFileUrl));
        return place is { presignedUrl: { } url, fileKey: { } key } && await S3Utils.S3Upload(uploadFileUrl, url) ? key : null;
    }

    protected virtual void SendSuccess()
    {
        UIManager.Inst.HideBigLoading();
        if (!IsDestroyed)
            Clear();
    }

    protected void SendFail()
    {
        UIManager.Inst.HideBigLoading();
        if (!IsDestroyed)
            UpdateSendButton();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
