using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A film makes the wait for a chest shorter, some times a day.</summary>
public sealed class ChestFilm : BaseBehaviour
{
    [Bind] readonly Button film = null!;
    [Bind("film/label")] readonly Text saved = null!;
    [Bind("film/today")] readonly Text? today = null;

    SkinChestModel? model;
    bool isOffered;

    /// <summary>A film took so many minutes off.</summary>
    public Action<int>? OnShortened { get; set; }

    protected override void OnCreated() => Bind(film, OnClickAdBtn);

    protected override void OnEnabled()
    {
        AdRewardLogic.Inst.Register(AdType.ChestBoxSpeed);
        Hear(EventManager.Inst.OnSkinBoxAdStatus, CheckShowAdStatus);
    }

    protected override void OnDisabled() => AdRewardLogic.Inst.Unregister(AdType.ChestBoxSpeed);

    public void Show(SkinChestModel? chest)
    {
        var isOther = chest?.id != model?.id;
        model = chest;
        if (isOther)
            AskAgain();
        Refresh();
    }

    /// <summary>Nobody needs it for a chest that is ready.</summary>
    public bool IsReady
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    public void Refresh() => film.Node.SetActive(isOffered && !IsReady && model is { CanBeHurried: true } && model.GetLeftTime() >= 1);

    protected override void Ask()
    {
        isOffered = false;
        if (model != null)
            SkinBoxLogic.AccountAdChestSpeed(model.id);
    }

    void CheckShowAdStatus(AccountAdChestSpeedModel? state, bool isInit, long chestId)
    {
        if (chestId != model?.id)
            return;
        if (state == null && !isInit)
        {
            // The film wasn't seen to its end; it can be seen again.
            Ask();
            return;
        }
        isOffered = state is { isShow: true } && GameData.Inst.Channel != DownloadChannel.HUAWEI;
        saved.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("chest_film"), state?.speedTime ?? 0);
        today?.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("chest_films_today"), state?.speedNum ?? 0, state?.dailyNum ?? 0);
        Refresh();
        if (!isInit)
            OnShortened?.Invoke(state!.speedTime);
    }

    void OnClickAdBtn()
    {
        if (model is not { } chest)
            return;
        AdRewardLogic.Inst.PlayAdvert(AdType.ChestBoxSpeed, watched =>
        {
            if (string.IsNullOrEmpty(watched.uuid))
                return;
            isOffered = false;
            Refresh();
            SkinBoxLogic.Inst.AddAdChestSpeed(watched.uuid, chest.id);
        });
    }
}
