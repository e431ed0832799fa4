using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The chest in front: its clock, what it costs to open it now, and what can be in it.</summary>
public sealed class TopChest : BaseBehaviour
{
    const float PulseTime = 0.5f, PreviewTime = 3;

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

    /// <summary>A film makes the wait shorter.</summary>
    [Bind("ways/film")] readonly Button film = null!;

    [Bind("ways/film/label")] readonly Text saved = null!;
    [Bind("ways/film/today")] readonly Text today = null!;

    SkinChestModel? model;
    bool hasFilm;

    /// <summary>The chest, and whether diamonds are paid for it.</summary>
    public Action<SkinChestModel, bool>? OnOpen { get; set; }

    protected override void OnCreated()
    {
        Bind(open, OnClickDiaBtn);
        Bind(chest, OnClickPreview);
        Bind(film, OnClickAdBtn);
    }

    protected override void OnEnabled()
    {
        Every(0, 1, Tick);
        AdRewardLogic.Inst.Register(AdType.ChestBoxSpeed);
        EventManager.Inst.OnSkinBoxAdStatus += CheckShowAdStatus;
        AskForFilms();
    }

    protected override void OnDisabled()
    {
        picture.Node.KillTweens();
        AdRewardLogic.Inst.Unregister(AdType.ChestBoxSpeed);
        EventManager.Inst.OnSkinBoxAdStatus -= CheckShowAdStatus;
    }

    public void Show(SkinChestModel? top)
    {
        var isOther = top?.id != model?.id;
        model = top;
        Node.SetActive(top != null);
        preview.SetActive(false);
        if (top == null)
            return;
        picture.Sprite = Pictures.Load(top.Picture);
        if (isOther)
            AskForFilms();
        Tick();
    }

    // Films

    void AskForFilms()
    {
        if (model != null && Node.ActiveInHierarchy)
            SkinBoxLogic.AccountAdChestSpeed(model.id);
    }

    void CheckShowAdStatus(AccountAdChestSpeedModel? state, bool isInit, long chestId)
    {
        if (chestId != model?.id)
            return;
        hasFilm = state is { isShow: true };
        saved.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("chest_film"), state?.speedTime ?? 0);
        today.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("chest_films_today"), state?.speedNum ?? 0, state?.dailyNum ?? 0);
        Tick();
    }

    void OnClickAdBtn()
    {
        if (model is not { } top)
            return;
        AdRewardLogic.Inst.PlayAdvert(AdType.ChestBoxSpeed, watched =>
        {
            if (string.IsNullOrEmpty(watched.uuid))
                return;
            hasFilm = false;
            SkinBoxLogic.Inst.AddAdChestSpeed(watched.uuid, top.id);
        });
    }

    /// <summary>Ready it hops, until somebody opens it.</summary>
    void Tick()
    {
        if (model == null)
            return;
        var left = model.GetLeftTime();
        var isReady = left < 1;
        _txtUnlockTime.Content = TimeHelper.ConvertToTimeSpan(Math.Max(0, left), "00:00:00", true) ?? "";
        _txtDia.Content = SkinBoxLogic.CalculateCostDiamond(model).ToString(CultureInfo.InvariantCulture);
        film.Node.SetActive(hasFilm && !isReady);
        if (ready.ActiveSelf == isReady && now.ActiveSelf != isReady)
            return;
        clock.SetActive(!isReady);
        now.SetActive(!isReady);
        ready.SetActive(isReady);
        picture.Node.KillTweens();
        picture.Node.Scale = Vector2.One;
        if (isReady)
            picture.Node.ScaleTo(1.07f, PulseTime).With(Eases.InOutSine).Repeat(-1, backAndForth: true);
    }

    void OnClickDiaBtn()
    {
        if (model is not { } top)
            return;
        if (top.GetLeftTime() < 1)
        {
            OnOpen?.Invoke(top, false);
            return;
        }
        if (PlayerData.Inst.CostMoney(MoneyType.DIAMOND, SkinBoxLogic.CalculateCostDiamond(top)))
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "ids_toast_open_chest_now", MsgValueFrom = MsgValueFrom.Toast, TextOK = "chest_open_now", TextCancel = "cancel", FuncOK = () => OnOpen?.Invoke(top, true) });
    }

    void OnClickPreview()
    {
        preview.SetActive(!preview.ActiveSelf);
        CancelScheduled(nameof(OnClickPreview));
        if (!preview.ActiveSelf)
            return;
        rewards.ShowRows(model?.rewardImageUrl ?? [], static (row, url) => row.Find<Image>("Icon")!.LoadUrl(url));
        After(PreviewTime, () => preview.SetActive(false), nameof(OnClickPreview));
    }
}
