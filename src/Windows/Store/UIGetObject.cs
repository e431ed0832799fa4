using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows what the player has got.</summary>
public sealed class UIGetObject : PopupUIBase
{
    const float Arrival = 0.5f, Apart = 0.08f;
    const int Roomy = 6;

    [Bind] readonly Node titles = null!;
    [Bind] readonly Text content = null!;
    [Bind] readonly Text bottom_content = null!;
    [Bind] readonly Node itemsObject = null!;
    [Bind] readonly Button btn_close = null!;
    [Bind] readonly Button btn_other = null!;
    [Bind] readonly CountDownTimer text_time = null!;

    UIGetObjectData data = new();

    protected override void InitComponent()
    {
        Bind(btn_close, () => Answer(data.ButtonOK));
        Bind(btn_other, () => Answer(data.ButtonCancel));
    }

    public override void Display(object? arg)
    {
        base.Display(arg);
        if (arg is not UIGetObjectData request)
            return;
        data = request;
        foreach (var (index, title) in titles.Children.Index())
            title.SetActive(index == (int)data.titleType);
        Show(content, data.content, data.contentFormatArgs);
        Show(bottom_content, data.bottom_content, data.bottomContentFormatArgs);
        Name(btn_close, data.btnNameOK);
        Name(btn_other, data.btnNameCancel);
        ShowItems();
        CountDown();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        if (data.FlushCurrency || data.items.Exists(static item => item.assetType is LocalAssetType.Coin or LocalAssetType.Diamond or LocalAssetType.Exp))
            HallNet.Inst.SendFlushCurrency();
    }

    void ShowItems()
    {
        itemsObject.SetActive(data.items.Count > 0);
        if (data.items.Count == 0)
            return;
        itemsObject.Scale = new Vector2(data.items.Count > Roomy ? MathF.Sqrt((float)Roomy / data.items.Count) : 1);
        var place = 0;
        itemsObject.ShowRows(data.items, (card, item) =>
        {
            card.GetComponent<GetObjectItemWidget>()!.Load(item);
            card.Scale = Vector2.Zero;
            card.ScaleTo(1, Arrival).With(Eases.OutBack).After(place++ * Apart);
        });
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
        foreach (var (card, item) in itemsObject.Children.Zip(data.items))
            if (item.assetType is LocalAssetType.Coin or LocalAssetType.Diamond)
                MoneyFlight.Start(card.LocalToWorld(card.Rect.Centre), item.assetType);
        CloseUIForm();
        answer?.Invoke();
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
