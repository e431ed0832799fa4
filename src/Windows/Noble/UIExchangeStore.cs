using System.Globalization;
using System.Text.Json.Nodes;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Things for royal coins. Most can be looked at first.</summary>
public sealed class UIExchangeStore : PopupUIBase
{
    const int InRow = 2;

    [Bind] readonly List loop_list_view = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly Button btn_history = null!;
    [Bind] readonly ExchangePreview previewNode = null!;

    AccountNobleExchangeItemListModel? _nobleExchangeModel;

    List<AccountNobleExchangeItemModel> Items => _nobleExchangeModel?.items ?? [];

    protected override void InitComponent()
    {
        loop_list_view.Tiles(InRow, () => Items, static item => item.itemId, (ExchangeStoreItem cell, AccountNobleExchangeItemModel item) => cell.Refresh(item, previewNode.RefreshPreview));
        Bind(btn_history, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalExchangeStoreHistory));
    }

    protected override void RegisterEvents()
    {
        Hear<AccountNobleExchangeItemListModel?>(VornaSwaggerProtocal.GetNobleExchangeItem, Take);
        Hear<List<AccountNobleExchangeModel>?>(VornaSwaggerProtocal.NobleExchange, ShowResult);
        // What he buys and spends brings royal coins.
        Hear(EventManager.Inst.moneyChanged, (_, _) => AskAgain());
    }

    protected override void Ask() => NobleExchangeStoreLogic.Inst.GetNobleExchange();

    protected override void UpdateInfo() => previewNode.Node.SetActive(false);

    void Take(AccountNobleExchangeItemListModel? reply)
    {
        _nobleExchangeModel = reply;
        reply?.items?.Sort(static (left, right) => left.sort.CompareTo(right.sort));
        text_num.Content = (reply?.nobleCoin ?? 0).ToString("N0", CultureInfo.InvariantCulture);
        loop_list_view.Refresh(fromTop: loop_list_view.Count == 0);
        previewNode.Renew(Items);
    }

    void ShowResult(List<AccountNobleExchangeModel>? things)
    {
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            items = [.. (things ?? []).Select(thing => new GetObjectItem
            {
                assetType = LocalAssetType.URL,
                url = thing.itemUrl,
                num = thing.itemCount,
                text = Items.Find(item => item.itemId == thing.itemId) is { Days: > 0 } lent ? lent.Amount : null,
            })],
            btnNameOK = "result_collect",
        });
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}

/// <summary>What the exchange says of an item.</summary>
static class ExchangeItems
{
    /// <summary>The kinds of things for rooms that can be looked at.</summary>
    public const int RoomGift = 4000, MicRipple = 4003;

    extension(AccountNobleExchangeItemModel item)
    {
        public ExchangeItemPreviewType Type => (ExchangeItemPreviewType)item.itemType;

        public bool IsMoving => Trait(item, "Animation") == 1;

        /// <summary>So long it is lent; 0 for ever.</summary>
        public int Days => Trait(item, "Days");

        public bool IsSoldOut => item.limit != -1 && item.buyCount >= item.limit;

        public bool CanBePreviewed => item.Type is ExchangeItemPreviewType.Skin or ExchangeItemPreviewType.SkinFrag or ExchangeItemPreviewType.RoomBg
            || item is { itemType: (int)ExchangeItemPreviewType.RoomItem, roomGoodsType: RoomGift or MicRipple }
            || item.Type == ExchangeItemPreviewType.Gift && ThemeManager.Inst.CRGiftHasEffect(item.itemKey);

        public string Title => Tips(item)?.title ?? "";

        public string Question => Tips(item)?.content ?? "";

        public string Amount => item.Days > 0 ? TextFormat.Fill(LocalizationManager.GetLocalizationData("shop_n_days"), item.Days) : $"×{item.itemCount}";
    }

    static NobleExchangeItemLanguageModel? Tips(AccountNobleExchangeItemModel item) => item.tipsLanguageList?.Find(static tips => tips.languageId == LocalizationManager.LanguageId);

    static int Trait(AccountNobleExchangeItemModel item, string name) => (int?)JsonText.Read<JsonObject>(item.jsonConfig ?? "")?[name] ?? 0;
}

/// <summary>One thing on the shelf.</summary>
public sealed class ExchangeStoreItem : BaseBehaviour
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Node wall = null!;
    [Bind("wall/picture")] readonly Image wallPicture = null!;
    [Bind] readonly MediaPlayerDisplay mediaPlayerDisplay = null!;
    [Bind] readonly Node timeNode = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Button btn_preview = null!;
    [Bind] readonly ItemTagWidget storeTags = null!;
    [Bind] readonly ExchangeStoreBuyButtonStatus buy = null!;

    Action<AccountNobleExchangeItemModel>? onPreviewClick;
    AccountNobleExchangeItemModel? data;

    protected override void OnCreated() => Bind(btn_preview, () => onPreviewClick?.Invoke(data!));

    protected override void OnEnabled() => Hear(EventEnum.TIMEPASS, ShowEnd);

    public void Refresh(AccountNobleExchangeItemModel item, Action<AccountNobleExchangeItemModel> onPreview)
    {
        (data, onPreviewClick) = (item, onPreview);
        timeNode.SetActive(item.endTimeSpan > 0);
        ShowEnd();
        text_name.Content = item.Amount;
        var isWall = item.Type == ExchangeItemPreviewType.RoomBg;
        wall.SetActive(isWall);
        icon.LoadMark(isWall ? null : item.itemUrl);
        if (isWall)
            wallPicture.LoadUrl(item.itemUrl);
        // Only its lights move; they lie over the picture.
        mediaPlayerDisplay.Node.SetActive(item.IsMoving);
        if (item.IsMoving)
            mediaPlayerDisplay.Play($"10{item.itemKey}");
        storeTags.UpdateTag(item.tags is [var tag, ..] ? (GoodsTagType)tag : null);
        btn_preview.Node.SetActive(item.CanBePreviewed);
        buy.Refresh(item);
    }

    void ShowEnd() => text_time.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("end_in_f"), TimeHelper.Timebackward(data?.endTimeSpan ?? 0, false, true, "0"));
}

/// <summary>What something costs in royal coins, or why it can't be had.</summary>
public sealed class ExchangeStoreBuyButtonStatus : BaseBehaviour
{
    [Bind] readonly Text text_price = null!;
    [Bind] readonly Text? text_limite = null;
    [Bind] readonly Node coin = null!;
    [Bind] readonly Node lockNode = null!;
    [Bind] readonly string look = "btn purple";

    AccountNobleExchangeItemModel? item;

    static NobleExchangeStoreLogic Logic => NobleExchangeStoreLogic.Inst;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnClick);

    public void Refresh(AccountNobleExchangeItemModel shown)
    {
        item = shown;
        var isLocked = shown.isUnlock == 0;
        lockNode.SetActive(isLocked);
        coin.SetActive(!isLocked);
        text_price.Content = isLocked ? TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_level"), shown.nobleLevel) : shown.price.ToString("N0", CultureInfo.InvariantCulture);
        GetComponent<Image>()!.Style = Refusal == null ? look : "btn grey";
        text_limite?.Content = shown.limit < 1 ? "" : TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_limit"), shown.limit - shown.buyCount, shown.limit);
    }

    /// <summary>Why the player can't have it; null when he can.</summary>
    string? Refusal => item == null ? null
        : Logic.nobleLevel < item.nobleLevel ? "royal_level_not"
        : Logic.nobleCoin < item.price ? "royal_coinsi_insufficient"
        : item.IsSoldOut ? "exchange_limit" : null;

    void OnClick()
    {
        if (item is not { } wanted)
            return;
        var reason = Refusal;
        if (reason != null)
            UIManager.Inst.ToastByID(reason, ToastDelayType.ShortDelay);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
            {
                MsgValueFrom = MsgValueFrom.None,
                TextValue = TextFormat.Fill(wanted.Question, wanted.price.ToString("N0", CultureInfo.InvariantCulture)),
                FuncOK = () => Logic.NobleExchange(wanted.itemId),
            });
        TrackEventManager.TagClick("noble", "goods_click", "100549", "goods_name", wanted.tipsLanguageList?.FirstOrDefault()?.title ?? "", "result", reason == null ? "success" : "fail", "reason", reason ?? "");
    }
}
