using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The chest in front: its clock, what it costs to open it now, and what can be in it.</summary>
public sealed class TopChest : BaseBehaviour
{
    const float PulseTime = 0.5f, PreviewTime = 3, CutHeight = 120, CutTime = 1.4f;

    [Bind] readonly Node clock = null!;
    [Bind("clock/time")] readonly Text _txtUnlockTime = null!;
    [Bind] readonly Button chest = null!;
    [Bind("chest/picture")] readonly Image picture = null!;
    [Bind("ways/open")] readonly Button open = null!;
    [Bind("ways/open/now")] readonly Node now = null!;
    [Bind("ways/open/now/price/number")] readonly Text _txtDia = null!;
    [Bind("ways/open/ready")] readonly Node ready = null!;
    [Bind] readonly Node preview = null!;
    [Bind("preview/rewards")] readonly Node rewards = null!;

    [Bind] readonly ChestFilm ways = null!;

    /// <summary>VIP are faster.</summary>
    [Bind("clock/speed")] readonly Node speed = null!;
    [Bind("clock/speed/number")] readonly Text speedNumber = null!;

    /// <summary>What a film took off flies away.</summary>
    [Bind] readonly Text cut = null!;

    SkinChestModel? model;
    Vector2 cutPlace;

    /// <summary>A film has been watched for it: when that was enough it opens by itself.</summary>
    bool hasWatched;

    /// <summary>The one that is ready, whatever the clocks say.</summary>
    long readyId;

    bool IsReady => model!.id == readyId || model.GetLeftTime() < 1;

    /// <summary>The chest, and whether diamonds are paid for it.</summary>
    public Action<SkinChestModel, bool>? OnOpen { get; set; }

    protected override void OnCreated()
    {
        Bind(open, OnClickDiaBtn);
        Bind(chest, OnClickChest);
        ways.OnShortened = ShowCut;
        cutPlace = cut.Node.AnchoredPosition;
    }

    protected override void OnEnabled() => EachSecond(Tick);

    protected override void OnDisabled()
    {
        picture.Node.KillTweens();
        cut.Node.KillTweens();
        cut.Node.SetActive(false);
        preview.SetActive(false);
        // Shown again, it begins to hop again.
        ready.SetActive(false);
        now.SetActive(false);
    }

    public void Show(SkinChestModel? top)
    {
        if (top?.id != model?.id)
            preview.SetActive(false);
        model = top;
        if (top == null)
        {
            Node.SetActive(false);
            return;
        }
        open.About = top.id;
        WindowMotion.Show(Node, true, Node);
        picture.Sprite = Pictures.Load(top.Picture);
        _txtUnlockTime.Color = top.TimeColour("white", "leaf-light");
        ways.Show(top);
        ShowSpeed();
        Tick();
        var opens = hasWatched && top.GetLeftTime() < 1;
        hasWatched = false;
        if (opens)
            OnOpen?.Invoke(top, false);
    }

    void ShowSpeed()
    {
        speed.SetActive(model is { isSpeed: true });
        speedNumber.Content = string.Create(CultureInfo.InvariantCulture, $"×{model?.speedNumValue:0.#}");
    }

    void ShowCut(int minutes)
    {
        hasWatched = true;
        cut.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("chest_film"), minutes);
        cut.Node.SetActive(true);
        cut.Node.AnchoredPosition = cutPlace;
        cut.Node.MoveTo(cutPlace + new Vector2(0, CutHeight), CutTime).With(Eases.OutQuad).Then(() => cut.Node.SetActive(false));
    }

    /// <summary>A newcomer doesn't wait because his clock is slow.</summary>
    public void EndWait()
    {
        readyId = model?.id ?? 0;
        Tick();
    }

    /// <summary>Ready it hops, until somebody opens it.</summary>
    void Tick()
    {
        if (model == null)
            return;
        var left = model.GetLeftTime();
        var isReady = IsReady;
        _txtUnlockTime.Content = TimeHelper.ConvertToTimeSpan(Math.Max(0, left), "00:00:00", true) ?? "";
        _txtDia.Content = SkinBoxLogic.CalculateCostDiamond(model).ToString(CultureInfo.InvariantCulture);
        ways.IsReady = isReady;
        if (isReady || model.CanBeHurried)
            WindowMotion.Show(open.Node, true, open.Node);
        else
            open.Node.SetActive(false);
        if (ready.ActiveSelf == isReady && now.ActiveSelf != isReady)
            return;
        // Who comes to a chest that is ready has seen no clock.
        if (isReady && !now.ActiveSelf)
            clock.SetActive(false);
        else
            WindowMotion.Show(clock, !isReady);
        now.SetActive(!isReady);
        ready.SetActive(isReady);
        picture.Node.KillTweens();
        picture.Node.Scale = Vector2.One;
        if (isReady)
            picture.Node.ScaleTo(1.07f, PulseTime).With(Eases.InOutSine).Pulse();
    }

    void OnClickDiaBtn()
    {
        if (model is not { } top)
            return;
        if (IsReady)
        {
            OnOpen?.Invoke(top, false);
            return;
        }
        if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, SkinBoxLogic.CalculateCostDiamond(top)))
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "ids_toast_open_chest_now", MsgValueFrom = MsgValueFrom.Toast, TextOK = "chest_open_now", TextCancel = "cancel", FuncOK = () => PayFor(top) });
    }

    /// <summary>While the box was open the diamonds may have gone elsewhere.</summary>
    void PayFor(SkinChestModel top)
    {
        if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, SkinBoxLogic.CalculateCostDiamond(top)))
            OnOpen?.Invoke(top, true);
    }

    void OnClickChest()
    {
        if (model is { } top && IsReady)
            OnOpen?.Invoke(top, false);
        else
            OnClickPreview();
    }

    void OnClickPreview()
    {
        var isWanted = !WindowMotion.IsShown(preview);
        WindowMotion.Show(preview, isWanted, preview);
        CancelScheduled(nameof(OnClickPreview));
        if (!isWanted)
            return;
        rewards.ShowRows(model?.rewardImageUrl ?? [], static (row, url) => row.Find<Image>("Icon")!.LoadUrl(url));
        After(PreviewTime, () => WindowMotion.Show(preview, false), nameof(OnClickPreview));
    }
}
