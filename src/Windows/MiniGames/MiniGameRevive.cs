using System.Globalization;
using Common;
using MiniGame;
using MiniGame.BlockElimination;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Nothing goes any more: the player can go on for a film, for diamonds, or because he tells a friend.</summary>
public abstract class MiniGameRevive : PopupUIBase
{
    const int LongestFilm = 20, Granting = 3, Telling = 10;

    /// <summary>Whoever has paid is answered within this time, unless the server has failed.</summary>
    const int Paying = 10;

    [Bind] readonly Button btnShare = null!;
    [Bind] readonly Button btnDiamond = null!;
    [Bind] readonly Button btnAd = null!;
    [Bind("btnDiamond/price")] readonly Text txtDiamondCost = null!;
    [Bind] readonly Text txtDiamond = null!;
    [Bind] readonly Node balance = null!;

    /// <summary>What he has asked for over a line that seemed to stand, until he is answered. Without one it waits in <see cref="HallNet"/>.</summary>
    ReviveType? asked;

    protected abstract IMiniGame Game { get; }

    IEnumerable<Button> Ways => [btnAd, btnDiamond, btnShare];

    protected override void InitComponent()
    {
        Bind(btnAd, OnFilm);
        Bind(btnDiamond, OnDiamonds);
        Bind(btnShare, OnShare);
    }

    protected override void RegisterEvents()
    {
        Hear<ReviveMiniGameResp>(MessageTypeV2.MiniGameRevive, OnRevived);
        Hear<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, _ => Repeat());
        Hear(EventManager.Inst.moneyChanged, (_, _) => ShowBalance());
        Hear(EventManager.Inst.OnAdEvent, state =>
        {
            if (state == AdState.PlayFail)
                UIManager.Inst.HideBigLoading();
        });
    }

    public override void Display()
    {
        base.Display();
        asked = null;
        SetInteractable(true);
        btnShare.Node.SetActive(Game.Data.ShowReviveShare);
        var canPay = Game.Data.ShowReviveDiamond && Game.Data.ReviveDiamondCost > 0;
        btnDiamond.Node.SetActive(canPay);
        balance.SetActive(canPay);
        btnAd.Node.SetActive(Game.Data.ShowReviveAd);
        txtDiamondCost.Content = Game.Data.ReviveDiamondCost.ToString(CultureInfo.InvariantCulture);
        ShowBalance();
    }

    void SetInteractable(bool isFree)
    {
        foreach (var way in Ways)
            way.Interactable = isFree;
    }

    void ShowBalance() => txtDiamond.Content = PlayerData.Inst.diamond.ToString("N0", CultureInfo.InvariantCulture);

    void Ask(ReviveType way)
    {
        asked = HallNet.Inst.IsOpen() ? way : null;
        Game.RequestRevive(way);
    }

    /// <summary>The question or its answer was lost with the line.</summary>
    void Repeat()
    {
        if (asked is { } way)
            Game.RequestRevive(way);
    }

    void Click(string button, int number) =>
        TrackEventManager.TagClick(Game.Windows.Page, button, (Game.Windows.FirstClick + number).ToString(CultureInfo.InvariantCulture));

    /// <summary>The server hears of the film by itself, and grants the chance.</summary>
    void OnFilm()
    {
        UIManager.Inst.ShowBigLoading(LongestFilm);
        AdRewardLogic.Inst.PlayAdvert(AdType.MiniGame, film =>
        {
            UIManager.Inst.HideBigLoading();
            if (!film.IsOver || !Game.IsInGame || Game.Controller!.CurState != MiniGameState.WaitingRevive || !Node.ActiveInHierarchy)
                return;
            UIManager.Inst.ShowBigLoading(Granting);
            After(Granting, AskForFilm);
        }, false,
            new KeyValueParam { Key = "RoomId", Value = Game.Data.RoomId.ToString(CultureInfo.InvariantCulture) },
            new KeyValueParam { Key = "GameType", Value = Game.Data.GameType.ToString(CultureInfo.InvariantCulture) });
        Click("into_click", 6);
    }

    /// <summary>The chance is his, and nobody has told him: the hall was away when the film ended.</summary>
    void AskForFilm() => Ask(ReviveType.AD);

    /// <summary>The link lies on the clipboard, ready for any chat.</summary>
    void OnShare()
    {
        Click("share_click", 5);
        var link = ShareDefine.OfficeShareLink;
        Clipboard.Text = $"{LocalizationManager.GetLocalizationData("ids_ui_minigame_share_content")} {link}";
        if (!Clipboard.Text.EndsWith(link, StringComparison.Ordinal))
            return;
        UIManager.Inst.ToastByID("puzzle_link_copied");
        UIManager.Inst.ShowBigLoading(Telling);
        Ask(ReviveType.Share);
    }

    void OnDiamonds()
    {
        Click("into_click", 7);
        if (PlayerData.Inst.diamond < Game.Data.ReviveDiamondCost)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
            return;
        }
        SetInteractable(false);
        Ask(ReviveType.Diamond);
        After(Paying, LetHimChoose);
    }

    void LetHimChoose() => SetInteractable(true);

    protected override void OnCloseBtnDown()
    {
        // He has paid, and goes on as soon as he is answered.
        if (asked == ReviveType.Diamond && !btnDiamond.Interactable && HallNet.Inst.IsOpen())
            return;
        CloseUIForm();
        Game.Controller?.OnGiveUpRevive();
        Click("into_click", 8);
    }

    void OnRevived(ReviveMiniGameResp reply)
    {
        UIManager.Inst.HideBigLoading();
        CancelScheduled(nameof(AskForFilm));
        CancelScheduled(nameof(LetHimChoose));
        asked = null;
        if (reply.operateResult != OperateResult.Success)
        {
            SetInteractable(true);
            ShowBalance();
            return;
        }
        if (reply.gameType != Game.Data.GameType || reply.roomId != Game.Data.RoomId)
            return;
        CloseUIForm();
        Game.Controller?.OnRevived();
    }

    protected override void BeforeClose()
    {
        CancelScheduled(nameof(LetHimChoose));
        UIManager.Inst.HideBigLoading();
    }
}

public sealed class UIBlockEliminationRevive : MiniGameRevive
{
    const float Usual = 0.7f, Room = 230;

    [Bind("shapes/*")] readonly ShapeWidget[] shapes = null!;

    protected override IMiniGame Game => BlockEliminationLogic.Inst;

    /// <summary>Shows the shapes with which he would go on.</summary>
    public override void Display()
    {
        base.Display();
        var data = BlockEliminationLogic.Inst.LogicData;
        for (var i = 0; i < shapes.Length; i++)
        {
            shapes[i].Load(data.PendingReviveShapes[i], data.PendingReviveColors[i]);
            var size = shapes[i].Node.Size;
            shapes[i].Node.Scale = new(Math.Min(Usual, Room / Math.Max(size.X, size.Y)));
        }
    }
}

public sealed class UISyntheticFruitsRevive : MiniGameRevive
{
    protected override IMiniGame Game => SyntheticFruits.SyntheticFruitsLogic.Inst;
}
