using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;
using Card = Xclient.TruthDareCardType;

namespace ChatRoom;

/// <summary>Truth or dare: faces run until one stands in the middle, who turns a card and does what it says. The others cheer.</summary>
public sealed class UITruthOrDare : MovePopup
{
    /// <summary>The window is as high as what it shows.</summary>
    static readonly float[] heights = [1040, 1220, 1420];

    /// <summary>How the cards look, by kind.</summary>
    static readonly (string Style, string Picture, string Key)[] looks =
        [("btn blue", "speech", "td_truth"), ("btn red", "fire", "td_dare"), ("btn purple", "boom", "td_boom"), ("btn saffron", "star", "td_surprise")];

    const float Below = 80, TurnTime = 0.2f, GrowTime = 0.2f;

    /// <summary>What is given meanwhile passes above the window.</summary>
    const float BannersAt = 1500;

    [Bind] readonly Button btn_Help = null!;
    [Bind] readonly Node title = null!;
    [Bind] readonly Node spinStep = null!;
    [Bind] readonly Node cardStep = null!;
    [Bind] readonly Node resultStep = null!;
    [Bind] readonly Node Compere = null!;
    [Bind] readonly HeadInfo compereHead = null!;
    [Bind] readonly EmojiText.EmojiText compereName = null!;
    [Bind] readonly DareFaces faces = null!;
    [Bind] readonly Button btn_Spin = null!;
    [Bind] readonly Text text_NoCompereTips = null!;
    [Bind] readonly DareGuest guest1 = null!;
    [Bind] readonly Node cards = null!;
    [Bind] readonly Node finger = null!;
    [Bind] readonly Button btn_Skip = null!;
    [Bind] readonly DareGuest guest2 = null!;
    [Bind] readonly Node taskCard = null!;
    [Bind] readonly Image faceKind = null!;
    [Bind] readonly Image faceSign = null!;
    [Bind] readonly Text faceTitle = null!;
    [Bind] readonly Text faceText = null!;
    [Bind] readonly Node prize = null!;
    [Bind] readonly Image prizePicture = null!;
    [Bind] readonly Text text_count = null!;
    [Bind] readonly Text cheerText = null!;
    [Bind] readonly Node gifts = null!;
    [Bind] readonly Button btn_Write = null!;
    [Bind] readonly Node holdText = null!;
    [Bind] readonly Button btn_SkipTask = null!;

    Node? moment;

    static TruthOrDareLogic Logic => TruthOrDareLogic.Inst;

    static TruthOrDareData Data => Logic.LogicData;

    Node[] Steps => [spinStep, cardStep, resultStep];

    protected override void InitComponent()
    {
        Bind(btn_Help, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.TruthOrDare)));
        Bind(btn_Spin, TruthOrDareLogic.SpinOpt);
        Bind(btn_Skip, AskToSkip);
        Bind(btn_SkipTask, AskToSkip);
        Bind(btn_Write, Write);
    }

    /// <summary>The line to write in lies below this sheet, which can be opened again from beside the chat.</summary>
    void Write()
    {
        CloseUIForm();
        EventManager.Inst.ShowRoomChatInput.Invoke();
    }

    /// <summary>The round can be over by then, and another one have begun.</summary>
    static void AskToSkip()
    {
        var round = Data.uuid;
        UIHelper.ShowUINormalSelect("td_skip_content", () =>
        {
            if (Data.uuid == round)
                Logic.GameEndOpt();
        }, null, MsgValueFrom.Normal);
    }

    protected override void RegisterEvents()
    {
        Hear(Data.curStep, Follow);
        Hear(Data.gameModel, _ => ShowRound());
        Hear(RoomLogic.Inst.LogicData.truthDareList, _ => ShowFaces());
        Hear(EventManager.Inst.RoomRoleChanged, ShowRound);
    }

    protected override void Ask() => TruthOrDareLogic.RequestGameView();

    protected override void UpdateInfo()
    {
        RoomBanners.Move(BannersAt);
        Show(Data.isDrawing ? TdState.Init : Data.curStep.Value, isNew: true);
    }

    protected override void BeforeHide()
    {
        RoomBanners.Move(0);
        EndMoment();
    }

    void EndMoment()
    {
        if (moment is { IsDestroyed: false })
            moment.Destroy();
        moment = null;
    }

    // Step by step

    /// <summary>A card that is turned turns before its face is shown.</summary>
    void Follow(TdState step)
    {
        if (step != TdState.AfterFlip || !cardStep.ActiveSelf || TurnedCard() is not { } card)
        {
            Show(step);
            return;
        }
        card.KillTweens();
        Tweens.Value(1, 0, TurnTime, width => card.Scale = new(width, 1)).On(card).Then(this.WhileOpen(() => Show(Data.curStep.Value)));
    }

    /// <summary>The player's own, or the first of its kind.</summary>
    Node? TurnedCard()
    {
        var index = Data.FlipIndex >= 0 ? Data.FlipIndex : Data.cards.Select(static card => card.cardType).ToList().IndexOf(Data.flipCard!.cardType);
        return index < 0 ? null : cards.Children.ElementAtOrDefault(index);
    }

    /// <param name="isNew">The window is only coming, as high as it has to be.</param>
    void Show(TdState step, bool isNew = false)
    {
        Tweens.Kill(this);
        var changes = !isNew && !Steps[(int)step].ActiveSelf;
        for (var index = 0; index < Steps.Length; index++)
            Steps[index].SetActive(index == (int)step);
        WindowMotion.Fade(Steps[(int)step].GetOrAddComponent<AlphaGroup>(), changes ? 0 : 1, 1, WindowMotion.DimTime);
        // Gifts lie where the round could be skipped.
        if (changes)
            Surprise.Note(Steps[(int)step]);
        var height = heights[(int)step] + Below;
        Tweens.Value(isNew ? height : m_panel.SizeDelta.Y, height, GrowTime, Stretch).Named(this);
        if (isNew)
            Stretch(height);
        WindowMotion.Show(title, true);
        if (step == TdState.Show)
            ShowCards();
        else if (step == TdState.AfterFlip)
            ShowTask();
        else
            ShowFaces();
        ShowRound();
    }

    void Stretch(float height) => m_panel.SizeDelta = m_panel.SizeDelta with { Y = height };

    /// <summary>Who leads the round, and what the player can do.</summary>
    void ShowRound()
    {
        var isOn = Data.gameModel.Value != null;
        var mayBegin = RoomLogic.Inst.LogicData.isOwnerOrAdmin;
        WindowMotion.Show(Compere, isOn);
        if (Data.compere is { } compere)
        {
            compereHead.Show((int)compere.userId, compere.headPhoto, compere.headStyle);
            compereName.OptimizeName(compere.Name ?? "", 16, maxWidth: 400);
        }
        WindowMotion.Show(btn_Spin.Node, !isOn && mayBegin);
        text_NoCompereTips.Key = isOn ? "td_running" : mayBegin ? "td_draw_tips" : "td_no_compere_tips";
        btn_Skip.Node.SetActive(Data.IsCompere);
        btn_SkipTask.Node.SetActive(Data.IsCompere && Data.flipCard?.cardType != Card.AmazingCard);
        holdText.SetActive(!btn_SkipTask.Node.ActiveSelf && !Data.IsGuest);
        finger.SetActive(Data is { IsGuest: true, gameModel.Value.isOpt: true });
        if (!Data.isDrawing)
            EndMoment();
        else if (spinStep.ActiveSelf && moment == null)
            Run();
    }

    void ShowFaces()
    {
        if (!Data.isDrawing)
            faces.Show(Data.userList);
    }

    /// <summary>Lights find whoever was drawn.</summary>
    void Run()
    {
        var (round, guest) = (Data.uuid, Data.guest!);
        moment = new Node("running", Node);
        faces.Show(Data.userList);
        faces.RunTo(guest.userId, () =>
        {
            EndMoment();
            if (Data.uuid != round || !spinStep.ActiveInHierarchy)
                return;
            // His head takes the place of the title, and the ribbon with his name that of the faces, until the lights are out.
            var step = spinStep.GetOrAddComponent<AlphaGroup>();
            WindowMotion.Show(title, false);
            WindowMotion.Fade(step, 1, 0, WindowMotion.DimTime);
            moment = RankMoment.PlayFor("Blueprints/UI/Room/Drawn", Node, head => head.Show((int)guest.userId, guest.headPhoto, guest.headStyle), guest.Name ?? "", () =>
            {
                text_NoCompereTips.Key = "td_draw_tips";
                WindowMotion.Show(title, true);
                WindowMotion.Fade(step, 0, 1, WindowMotion.DimTime);
            });
        });
    }

    void ShowCards()
    {
        guest1.Show("td_picks");
        cards.ShowRows([.. Data.cards.Index()], (node, card) =>
        {
            var (style, picture, key) = looks[(int)card.Item.cardType];
            var turn = card.Index - (Data.cards.Count - 1) / 2f;
            node.KillTweens();
            node.Scale = System.Numerics.Vector2.One;
            node.AnchoredPosition = new(turn * 310, turn == 0 ? 20 : -20);
            node.Angle = -9 * turn;
            node.GetComponent<Image>()!.Style = style;
            node.Find("sign")!.GetComponent<Image>()!.Sprite = Pictures.Load($"Textures/Emoji/{picture}");
            node.Find("label")!.GetComponent<Text>()!.Key = key;
            Bind(node.GetComponent<Button>(), () => Turn(card.Index), clear: true);
        });
    }

    static void Turn(int index)
    {
        if (Data is { IsGuest: true, gameModel.Value.isOpt: true, flipCard: null })
            Logic.FlipCardOpt(index);
    }

    void ShowTask()
    {
        if (Data.flipCard is not { } card)
            return;
        guest2.Show("td_turn");
        var (style, picture, key) = looks[(int)card.cardType];
        (faceKind.Style, faceSign.Sprite, faceTitle.Key) = (style, Pictures.Load($"Textures/Emoji/{picture}"), key);
        var present = card.frontType == TruthDareCardFrontType.Prop ? card.Prop : null;
        prize.SetActive(present != null);
        faceText.Node.SetActive(present == null);
        faceText.Content = Text.Literal(card.Texts.Find(static text => text.Region == LanguageManager.Inst.LangID)?.Text ?? "");
        if (present != null)
        {
            prizePicture.LoadUrl(present.propPic);
            text_count.Content = $"×{present.propNum}";
        }
        taskCard.Scale = new(0, 1);
        Tweens.Value(0, 1, TurnTime, width => taskCard.Scale = new(width, 1)).On(taskCard);
        cheerText.Content = !Data.IsGuest ? Say("td_cheer", KestroHelper.OptimizeName(Data.guest?.Name, 12))
            : present != null ? LocalizationManager.GetLocalizationToastData("td_put_bag") : LocalizationManager.GetLocalizationData("td_how");
        gifts.SetActive(!Data.IsGuest);
        btn_Write.Node.SetActive(Data.IsGuest && present == null);
        if (Data.IsGuest)
            return;
        gifts.ShowRows([.. card.Gifts.Index()], static (node, gift) =>
        {
            const int forCoins = 1;
            node.Find("img_gift")!.GetComponent<Image>()!.LoadUrl(gift.Item.giftPic);
            node.GetComponentInChildren<MoneyComponent>()!.Show(gift.Item.giftType == forCoins ? SampleCurrencyBalanceType.Coin : SampleCurrencyBalanceType.Diamond,
                gift.Item.giftValue.ToString("N0", CultureInfo.InvariantCulture));
            var button = node.GetComponent<Button>()!;
            button.Repeats = gift.Item.isCombo;
            button.About = gift.Item.giftId;
            Bind(button, () => Logic.SendGift(gift.Index), clear: true);
        });
    }
}
