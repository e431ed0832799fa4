using System.Globalization;
using System.Numerics;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The player's picture, and the frame round it. Frames are only tried on here; the last one that he may wear stays when he closes the page.</summary>
public sealed class UIHead : PopupUIBase
{
    const int NoFrame = -1;
    const int FromPass = 4, ForSale = 1;
    const int InRow = 4;
    const int SecondsOfMinute = 60;

    /// <summary>What the button below the pictures takes.</summary>
    const float FacebookRoom = 158;

    [Bind] readonly HeadInfo preview = null!;
    [Bind] readonly Node headScroll = null!;
    [Bind] readonly Node grid = null!;
    [Bind] readonly Button upload = null!;
    [Bind] readonly Button Facebook = null!;
    [Bind] readonly Toggle all = null!;
    [Bind] readonly Toggle unlock = null!;
    [Bind("filters/lock")] readonly Toggle locked = null!;
    [Bind] readonly List list = null!;
    [Bind] readonly Node frameDes = null!;
    [Bind] readonly Text frameName = null!;
    [Bind] readonly Text frameText = null!;
    [Bind] readonly Node timeLeft = null!;
    [Bind] readonly Text timeLeftText = null!;
    [Bind] readonly Node discount = null!;
    [Bind] readonly Text discountText = null!;
    [Bind] readonly Button buy = null!;
    [Bind] readonly Image currency = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Text oldPrice = null!;

    readonly List<HeadItem> heads = [];
    List<OrnamentsFaceItem> frames = [];
    OrnamentsFaceItem? current;
    Vector2 headsSize;
    bool waitsForHead, hasAskedAgain;

    protected override void InitComponent()
    {
        headsSize = headScroll.SizeDelta;
        Bind(upload, OnUploadDown);
        Bind(Facebook, static () => FaceBookUtils.Inst.Login([]));
        Bind(buy, OnBuyDown);
        foreach (var filter in (Toggle[])[all, unlock, locked])
            Bind(filter, on =>
            {
                if (on)
                    ShowFrames(false);
            });
        list.Rows(() => frames.Chunk(InRow).ToArray(), static row => string.Join(' ', row.Select(static frame => frame.FId)),
            (FrameGroup row, OrnamentsFaceItem[] frames) => row.LoadFrame(frames, 0, current?.FId ?? NoFrame));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.setHeadChanged, OnHeadSet);
        Hear(EventManager.Inst.headChanged, OnHeadChanged);
        Hear(EventManager.Inst.OrnamentsResponse, OnFramesAnswer);
        Hear(EventManager.Inst.OrnamentsTryOn, TryOn);
        Hear(EventEnum.TIMEPASS, ShowTimes);
        Hear(HallNet.Inst.OnReconnectEvent, AllowAgain);
    }

    protected override void Ask() => SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);

    /// <summary>The answer was lost with the line: he can choose and buy again.</summary>
    void AllowAgain()
    {
        waitsForHead = false;
        buy.Interactable = true;
        MarkHead(PlayerData.Inst.avatarUrl);
    }

    protected override void RemoveEvents() => waitsForHead = false;

    protected override void UpdateInfo()
    {
        current = null;
        frameDes.SetActive(false);
        all.SetWithoutEvent(true);
        Facebook.Node.SetActive(GameData.IsFacebookLogin);
        headScroll.SizeDelta = headsSize + new Vector2(0, GameData.IsFacebookLogin ? 0 : FacebookRoom);
        preview.ShowMe();
        ShowHeads();
        ShowFrames(false);
    }

    // The picture

    void ShowHeads()
    {
        foreach (var head in GameData.Inst.HeadList.Skip(heads.Count))
        {
            var item = Templates.Create("Blueprints/UI/Plaza/UIHead/HeadItem", grid)!.GetComponent<HeadItem>()!;
            item.Show(head);
            item.onClick.Add(() => OnHeadDown(item));
            heads.Add(item);
        }
        MarkHead(PlayerData.Inst.avatarUrl);
    }

    void MarkHead(string url)
    {
        foreach (var item in heads)
            item.IsChosen = item.Url == url;
    }

    void OnHeadDown(HeadItem item)
    {
        if (waitsForHead || item.Url == PlayerData.Inst.avatarUrl)
            return;
        waitsForHead = true;
        MarkHead(item.Url);
        HallNet.Inst.SendPlayerSet("", faceUrl: item.Url);
    }

    void OnHeadSet() => waitsForHead = false;

    void OnHeadChanged(Head head)
    {
        preview.ShowMe(current?.FId);
        MarkHead(PlayerData.Inst.avatarUrl);
        list.Refresh();
    }

    static void OnUploadDown()
    {
        if (Intel.NetworkReachability == NetworkReachability.None)
            UIManager.Inst.MakeSpecifyToast("ids_toast_noNetError");
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIUpload, new GameUpload());
    }

    // The frames

    /// <summary>What the player has tried on meanwhile stays on.</summary>
    void OnFramesAnswer(int op, int id)
    {
        if ((FrameOp)op == FrameOp.Fetch_All)
            ShowFrames(true);
    }

    void ShowFrames(bool keepsCurrent)
    {
        hasAskedAgain = false;
        // One that he buys stays where he has found it.
        var places = keepsCurrent ? frames.Select(static frame => frame.FId).ToList() : [];
        frames = [.. (GameData.Inst.GetFrameList() ?? []).Where(frame => (frame.FGotWay != FromPass || frame.IsGot) && IsWanted(frame))
            .Order(new FrameOrder()).OrderBy(frame => places.IndexOf(frame.FId))];
        list.Refresh(fromTop: !keepsCurrent);
        var wanted = keepsCurrent && current != null ? frames.Find(frame => frame.FId == current.FId) : frames.Find(static frame => frame.IsWear);
        if ((wanted ?? frames.FirstOrDefault()) is { } tried)
            EventManager.Inst.OrnamentsTryOn.Invoke(tried);
    }

    bool IsWanted(OrnamentsFaceItem frame) => all.IsOn || unlock.IsOn == (frame.IsGot || frame.IsWear);

    void TryOn(OrnamentsFaceItem frame)
    {
        current = frame;
        WindowMotion.Show(frameDes, true);
        preview.ShowMe(frame.FId);
        frameName.Content = NameOf(frame);
        frameText.Content = DescriptionOf(frame);
        buy.Node.SetActive(!frame.IsGot && frame.FGotWay == ForSale);
        buy.Interactable = true;
        currency.Sprite = Pictures.Load(CurrencyOf(frame) == MoneyType.GOLD ? "Textures/Look/coin" : "Textures/Look/gem");
        price.Content = Short(PriceOf(frame));
        buy.About = (frame.FId, PriceOf(frame));
        oldPrice.Node.SetActive(frame.IsDisccount);
        oldPrice.Content = Short(frame.FGotSpendCount);
        ShowTimes();
    }

    static string Short(long money) => KestroHelper.OptimizeMoney(money.ToString(CultureInfo.InvariantCulture));

    static string NameOf(OrnamentsFaceItem frame) =>
        frame.descriptionMultiLanguages.Find(static text => (int)text.languageId == LanguageManager.Inst.LangID)?.Title ?? LocalizationManager.GetLocalizationData("frame_plain");

    static string DescriptionOf(OrnamentsFaceItem frame) => frame switch
    {
        { FId: NoFrame } => LocalizationManager.GetLocalizationData("classic_frame"),
        { FGotWay: FromPass } => LocalizationManager.GetLocalizationData("eventpass_frame"),
        { FGotWay: ForSale, IsWear: true } => LocalizationManager.GetLocalizationData("skin_in_use"),
        { FGotWay: ForSale, IsGot: true } => LocalizationManager.GetLocalizationData("skin_yours"),
        { FGotWay: ForSale, FIsLimit: 1 } => TextFormat.Fill(LocalizationManager.GetLocalizationData("purchase_to_obtain_xday"), GrantedTime(frame)),
        { FGotWay: ForSale } => LocalizationManager.GetLocalizationData("purchase_to_obtain"),
        _ => LocalizationManager.GetLocalizationData("frame_earned"),
    };

    static string GrantedTime(OrnamentsFaceItem frame) => TimeHelper.TimeSpan(frame.FEffectiveTime * SecondsOfMinute);

    static MoneyType CurrencyOf(OrnamentsFaceItem frame) => (MoneyType)(frame.FGotSpendType - 1);

    static int PriceOf(OrnamentsFaceItem frame) => frame.IsDisccount ? frame.salePrice : frame.FGotSpendCount;

    /// <summary>What has run out is asked for once more, and what is no longer an offer is shown at its price.</summary>
    void ShowTimes()
    {
        if (current is not { } frame)
            return;
        var isLimited = frame.FIsLimit == 1 && (frame.ExpiresTime > 0 || !frame.IsGot && frame.FEffectiveTime > 0);
        timeLeft.SetActive(isLimited);
        if (isLimited)
            timeLeftText.Content = frame.ExpiresTime > 0 ? TimeHelper.Timebackward(frame.ExpiresTime, true, true) : GrantedTime(frame);
        if (frame is { FIsLimit: 1, IsOwned: true, IsGot: false } && !hasAskedAgain)
        {
            hasAskedAgain = true;
            AskAgain();
        }

        discount.SetActive(frame.IsDisccount);
        if (frame.IsDisccount)
            discountText.Content = TimeHelper.GetDurationString((frame.saleEndTime - TimeHelper.ServerMilliseconds) / 1000.0, true);
        else if (frame.IsEverDiscount)
        {
            // The frame is tried on anew, which leads back here.
            frame.IsEverDiscount = false;
            ShowFrames(true);
        }
    }

    void OnBuyDown()
    {
        if (current is not { } frame)
            return;
        TrackEventManager.TagClick("battle_Info_avatar", "battle_info_avatar_purchase_click", "100480");
        var (money, cost) = (CurrencyOf(frame), PriceOf(frame));
        if (!PlayerData.Inst.CostMoney(money, cost))
            return;
        var words = TextFormat.Fill(LocalizationManager.GetLocalizationData(money == MoneyType.GOLD ? "golds_low" : "diamonds_low"), cost);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK_CANCEL,
            MsgValueFrom = MsgValueFrom.None,
            TextValue = TextFormat.Fill(LocalizationManager.GetLocalizationData("twobuystore_frame"), $"{cost:N0} {words}"),
            FuncOK = () =>
            {
                // The offer has ended while he thought about it.
                if (PriceOf(frame) > cost)
                {
                    OnBuyDown();
                    return;
                }
                buy.Interactable = false;
                SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Buy, frame.FId);
            },
        });
    }

    protected override void OnCloseBtnDown()
    {
        if (current is { IsGot: true, IsWear: false } frame)
            SkinLogic.Inst.SendOrnamentsRequest(frame.FId == NoFrame ? FrameOp.UnWear : FrameOp.Wear, frame.FId == NoFrame ? PlayerData.Inst.faceId : frame.FId);
        DestroyUIForm();
    }
}
