using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>A gift in the panel. The chosen one rises out of its row and breathes.</summary>
public sealed class CRGfitItem : BaseBehaviour
{
    const float Usual = 112, Chosen = 134, Breath = 0.94f;
    static readonly System.Numerics.Vector2 UsualPlace = new(0, -20), ChosenPlace = new(0, 28);

    [Bind] readonly Node m_fore = null!;
    [Bind] readonly RawImage m_imgGift = null!;
    [Bind] readonly Node m_loadingIcon = null!;
    [Bind] readonly Text m_name = null!;
    [Bind] readonly AutoScrollNameInfo focusScroller = null!;
    [Bind] readonly Node price = null!;
    [Bind] readonly Image m_imgMoney = null!;
    [Bind] readonly Text m_money = null!;
    [Bind] readonly Node stock = null!;
    [Bind] readonly Text num = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly Image m_label = null!;
    [Bind("m_label/text")] readonly Text labelText = null!;
    [Bind] readonly Image goClub = null!;
    [Bind("goClub/text")] readonly Text clubLevel = null!;
    [Bind("goClub/lock")] readonly Node goLockClubLv = null!;

    GiftTabType _giftsType;
    GiftVideoPlayer? videoPlayer;

    /// <summary>Its film has ended with the panel, and begins again when it is seen again.</summary>
    bool wasAway;

    /// <summary>Set by the list.</summary>
    public Action<Node, Prop>? onClick;

    public Prop? m_prop { get; private set; }

    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;

    /// <summary>Only in the list that is seen: another one can have the same gift.</summary>
    bool isSelect => m_prop != null && _giftsType == Gifts.currentTabType && Gifts.GetCurTabSelProp()?.Id == m_prop.Id;

    static bool HasEffect(Prop gift) => ThemeManager.Inst.CRGiftHasEffect(gift.Id) || gift.IsCrowdFund > 0;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnTap);

    protected override void OnEnabled()
    {
        Hear(EventEnum.OnCurrentSelectGiftChanged, () => ShowChoice());
        Hear(EventManager.Inst.AFKGiftTimer, ShowStock);
    }

    protected override void OnDisabled() => wasAway = true;

    public void SetInfo(Prop prop, GiftTabType giftsType, GiftVideoPlayer? player)
    {
        const int ForCoins = 1, Free = 2;
        var isAnother = m_prop?.Id != prop.Id;
        (m_prop, _giftsType, videoPlayer) = (prop, giftsType, player);
        m_name.Content = Text.Literal(prop.Name ?? "");
        price.SetActive(prop.GiftType != Free);
        stock.SetActive(prop.GiftType == Free);
        m_imgMoney.Sprite = Pictures.Load(prop.GiftType == ForCoins ? "Textures/Look/coin" : "Textures/Look/gem");
        m_money.Content = $"{prop.Price:N0}";
        if (prop.GiftType == Free)
            ShowStock(prop.Id, AFKGiftsTimer.LeftUntilNext(prop), prop.Num);
        ShowLabel(prop);
        ShowClub(prop);
        if (isAnother)
            LoadPicture(prop);
        ShowChoice(isAnother || wasAway);
        wasAway = false;
    }

    void ShowLabel(Prop gift)
    {
        var (text, colour) = gift.GetPropLabelType() switch
        {
            PropLabelType.Week => ("gift_star", "#F27F0C"),
            PropLabelType.Lucky => ("gift_lucky", "#E03B82"),
            _ when gift.IsCrowdFund > 0 => ("gift_together", "#7A4BE0"),
            _ when gift.GiftType == 2 => ("gift_free", "#1FA455"),
            _ when gift.TagResources?.Contains((int)GameHall.GoodsTagType.New) == true => ("gift_new", "#1FA455"),
            _ => ("", ""),
        };
        m_label.Node.SetActive(text.Length > 0);
        if (text.Length == 0)
            return;
        m_label.Fill = colour;
        labelText.Content = LocalizationManager.GetLocalizationData(text);
    }

    void ShowClub(Prop gift)
    {
        goClub.Node.SetActive(gift.IsMg == 1 || gift.IsNoble == 1);
        if (!goClub.Node.ActiveSelf)
            return;
        var (needed, own) = gift.IsMg == 1 ? (gift.MgLevel, RoomLogic.Inst.LogicData.userModel.Value?.memberLevel ?? 0) : (gift.NobleLevel, PlayerData.Inst.GetRoyalLevel());
        goClub.Style = own < needed ? "tag" : gift.IsMg == 1 ? "tag purple" : "tag saffron";
        goLockClubLv.SetActive(own < needed);
        clubLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), needed);
    }

    void LoadPicture(Prop gift)
    {
        m_loadingIcon.SetActive(true);
        m_imgGift.LoadGift(gift.Id, isThere =>
        {
            m_loadingIcon.SetActive(false);
            if (!isThere)
                m_imgGift.LoadUrl(gift.Icon);
        });
    }

    /// <summary>So many the player has, and so many seconds until there is one more.</summary>
    void ShowStock(long propId, int count, int have)
    {
        if (m_prop?.Id != propId)
            return;
        num.Content = $"×{have}";
        time.Node.SetActive(have < m_prop.Max);
        time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("gift_seconds"), count);
    }

    // The chosen one

    /// <param name="anew">Whatever was given last stands first, and is chosen as the one before it was.</param>
    void ShowChoice(bool anew = false)
    {
        var isChosen = isSelect;
        if (m_fore.ActiveSelf == isChosen && !anew)
            return;
        m_fore.SetActive(isChosen);
        ShowName(isChosen);
        var picture = m_imgGift.Node;
        picture.KillTweens();
        picture.Scale = System.Numerics.Vector2.One;
        picture.SizeDelta = new(isChosen ? Chosen : Usual);
        picture.AnchoredPosition = isChosen ? ChosenPlace : UsualPlace;
        if (isChosen)
            picture.ScaleTo(Breath, 1).With(Eases.InOutSine).Repeat(backAndForth: true, times: 7);
        GiftEffectPreview(isChosen);
    }

    /// <summary>The gift of the week tells who has given most of it.</summary>
    void ShowName(bool isChosen)
    {
        m_name.Node.SetActive(!isChosen);
        focusScroller.Node.SetActive(isChosen);
        if (isChosen && m_prop != null)
            focusScroller.Load(m_prop.Name ?? "", m_prop.WeekstarUserName ?? "", m_prop.WeekstarUserAvatar ?? "", m_prop.IsWeekstarPopup);
    }

    /// <summary>Its film runs once, in small, over the gift.</summary>
    void GiftEffectPreview(bool active)
    {
        if (videoPlayer == null || m_prop == null)
            return;
        if (active && HasEffect(m_prop))
            videoPlayer.Play(m_prop, Node, isCovered => m_imgGift.Enabled = !isCovered);
        else if (videoPlayer.Node.Parent == Node)
            videoPlayer.Stop();
    }

    void OnTap()
    {
        if (m_prop == null)
            return;
        Gifts.SetSendCount(Gifts.FirstCountOf(m_prop, _giftsType));
        Gifts.SetCurrentSelectProp(m_prop);
        onClick?.Invoke(Node, m_prop);
    }
}
