using Vorna.Engine;

namespace Vorna;

/// <summary>Shows what the player has got: cards, or one thing in their place.</summary>
public sealed class UIGetObject : PopupUIBase, IAutoClosePopup, IOpensWith<UIGetObjectData>
{
    const float PictureSize = 620;

    [Bind] readonly Node titles = null!;
    [Bind] readonly Text content = null!;
    [Bind] readonly Text bottom_content = null!;
    [Bind] readonly RewardCards cards = null!;
    [Bind] readonly Node thing = null!;
    [Bind] readonly RawImage mainTexture = null!;
    [Bind] readonly HeadInfo headFrame = null!;
    [Bind] readonly Node contentRoot = null!;
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Button btn_other = null!;
    [Bind] readonly CountDownTimer text_time = null!;

    /// <summary>What comes while something else is looked at waits for its turn: whoever has shown that may wait for the answer.</summary>
    readonly Queue<UIGetObjectData> next = [];

    UIGetObjectData data = new();
    bool isAsking;

    protected override void InitComponent()
    {
        Bind(btn_close, () => Answer(data.ButtonOK));
        Bind(btn_other, () => Answer(data.ButtonCancel));
    }

    public bool TakesNow(UIGetObjectData request)
    {
        if (isAsking)
            next.Enqueue(request);
        return !isAsking;
    }

    public void Display(UIGetObjectData request)
    {
        (data, isAsking) = (request, true);
        foreach (var (index, title) in titles.Children.Index())
            title.SetActive(index == (int)data.titleType);
        Show(content, data.content, data.contentFormatArgs);
        Show(bottom_content, data.bottom_content, data.bottomContentFormatArgs);
        Name(btn_close, data.btnNameOK);
        Name(btn_other, data.btnNameCancel);
        cards.Show(data.items);
        RewardCards.Arrive(thing);
        ShowPicture();
        ShowFrame();
        ShowOwnWay();
        CountDown();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        if (data.FlushCurrency)
            HallNet.Inst.SendFlushCurrency();
        RewardItems.Refresh(data.items);
    }

    void ShowPicture()
    {
        mainTexture.Hide();
        if (data.mainTexture != null)
        {
            mainTexture.Node.SetActive(true);
            mainTexture.Texture = data.mainTexture;
            KestroHelper.SetClampSize(mainTexture, PictureSize);
        }
        else if (!string.IsNullOrEmpty(data.url))
            mainTexture.LoadUrl(data.url, true, PictureSize);
    }

    void ShowFrame()
    {
        headFrame.Node.SetActive(data.headFrameID != 0);
        if (data.headFrameID != 0)
            headFrame.ShowMe(data.headFrameID);
    }

    void ShowOwnWay()
    {
        foreach (var old in contentRoot.Children.ToArray())
            old.Destroy();
        if (!string.IsNullOrEmpty(data.blueprintPath) && Templates.Create(data.blueprintPath, contentRoot) is { } made)
            data.newBlueprintCallback?.Invoke(made);
    }

    void CountDown()
    {
        text_time.Node.SetActive(data.time > 0);
        if (data.time <= 0)
            return;
        text_time.OnTimerOverEvent = () => Answer(data.ButtonOK);
        text_time.Play(data.time);
    }

    void Answer(Action? answer)
    {
        text_time.OnTimerOverEvent = null;
        cards.FlyToBalance();
        isAsking = false;
        CloseUIForm();
        answer?.Invoke();
        if (!isAsking && next.TryDequeue(out var waiting))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, waiting);
    }

    /// <summary>Another page has taken its place, or a game has begun.</summary>
    protected override void RemoveEvents()
    {
        if (isAsking)
            next.Clear();
        isAsking = false;
    }

    static void Show(Text text, string? key, object[]? arguments)
    {
        text.Node.SetActive(!string.IsNullOrEmpty(key));
        if (!string.IsNullOrEmpty(key))
            text.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(key), arguments ?? []);
    }

    static void Name(Button button, string key)
    {
        button.Node.SetActive(key.Length > 0);
        if (key.Length > 0)
            button.Node.FindBelow("Text")!.GetComponent<Text>()!.Content = LocalizationManager.GetLocalizationData(key);
    }
}
