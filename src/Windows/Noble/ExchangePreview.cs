using ChatRoom;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Shows a thing of the royal exchange large and moving, before coins go for it.</summary>
public sealed class ExchangePreview : BaseBehaviour
{
    [Bind("Title")] readonly Text title = null!;
    [Bind] readonly Button btn_mask = null!;
    [Bind("Box/Close")] readonly Button close = null!;
    [Bind] readonly SkinPreview skinPreview = null!;
    [Bind] readonly RoomBgPreview roomBgPreview = null!;
    [Bind] readonly UIGiftPreview giftPreview = null!;
    [Bind] readonly UIMicWavePreview micWavePreview = null!;
    [Bind] readonly Text textDescribe = null!;
    [Bind] readonly Button btnJump = null!;
    [Bind] readonly ExchangeStoreBuyButtonStatus previewBuyButtonStatus = null!;

    AccountNobleExchangeItemModel? _currentPreviewData;

    protected override void OnCreated()
    {
        Bind(btn_mask, () => WindowMotion.Show(Node, false));
        Bind(close, () => WindowMotion.Show(Node, false));
        Bind(btnJump, Jump);
    }

    /// <summary>The same thing, with what is new about it.</summary>
    public void Renew(List<AccountNobleExchangeItemModel> items)
    {
        if (Node.ActiveSelf && items.Find(item => item.itemId == _currentPreviewData?.itemId) is { } now)
            previewBuyButtonStatus.Refresh(now);
    }

    public void RefreshPreview(AccountNobleExchangeItemModel item)
    {
        _currentPreviewData = item;
        WindowMotion.Show(Node, true, Node.Find("Box"));
        var skin = item.Type is ExchangeItemPreviewType.Skin or ExchangeItemPreviewType.SkinFrag ? ThemeManager.Inst.GetSkinData(item.itemKey) : null;
        skinPreview.Node.SetActive(skin != null);
        roomBgPreview.Node.SetActive(item.Type == ExchangeItemPreviewType.RoomBg);
        giftPreview.Node.SetActive(item.Type == ExchangeItemPreviewType.Gift || item is { itemType: (int)ExchangeItemPreviewType.RoomItem, roomGoodsType: ExchangeItems.RoomGift });
        micWavePreview.Node.SetActive(item is { itemType: (int)ExchangeItemPreviewType.RoomItem, roomGoodsType: ExchangeItems.MicRipple });
        title.Content = item.Title;
        if (skin != null)
            skinPreview.Show(skin);
        else if (item.Type == ExchangeItemPreviewType.RoomBg)
            roomBgPreview.Refresh(item);
        else if (micWavePreview.Node.ActiveSelf)
            micWavePreview.Load(item.linkGoodsId);
        else if (giftPreview.Node.ActiveSelf)
            giftPreview.Load(item.Type == ExchangeItemPreviewType.RoomItem ? item.linkGoodsId : item.itemKey, item.itemUrl);
        textDescribe.Content = WordsOf(item, skin);
        btnJump.Node.SetActive(skin != null && skin.GotType != (int)GameHall.SkinGotType.Unknown);
        previewBuyButtonStatus.Refresh(item);
    }

    /// <summary>Its own, where it has some.</summary>
    static string WordsOf(AccountNobleExchangeItemModel item, GameHall.SkinItem? skin)
    {
        var own = item.Type == ExchangeItemPreviewType.RoomBg ? BackgroundLogic.Inst.LogicData.Get((long)item.itemKey)?.desc : skin?.Desc;
        return own is { Length: > 0 } ? own : LocalizationManager.GetLocalizationData(item.Type switch
        {
            ExchangeItemPreviewType.RoomBg => "royal_about_wall",
            ExchangeItemPreviewType.Gift => "royal_about_gift",
            ExchangeItemPreviewType.RoomItem => "royal_about_thing",
            _ => "royal_about_skin",
        });
    }

    /// <summary>To where the whole skin can be had.</summary>
    void Jump()
    {
        if (_currentPreviewData is { } item && ThemeManager.Inst.GetSkinData(item.itemKey) is { } skin)
            SkinSource.Lead(skin);
    }
}

/// <summary>The wall of a room, still or moving.</summary>
public sealed class RoomBgPreview : Component
{
    [Bind] readonly Node defaultIcon = null!;
    [Bind] readonly Image staticIcon = null!;
    [Bind("dynamic")] readonly MediaPlayerDisplay moving = null!;

    public void Refresh(AccountNobleExchangeItemModel item)
    {
        defaultIcon.SetActive(false);
        staticIcon.Node.SetActive(true);
        staticIcon.LoadUrl(item.itemUrl);
        moving.Node.SetActive(item.IsMoving);
        if (item.IsMoving)
            moving.Play($"10{item.itemKey}");
    }
}

/// <summary>Plays the film of a gift, which may have to be fetched first. When that fails its picture stays.</summary>
public sealed class UIGiftPreview : Component
{
    const int FirstFilm = 1;

    [Bind] readonly Node goLoading = null!;
    [Bind] readonly Image picture = null!;
    [Bind] readonly SimpleVideoPlayer player = null!;

    int gift;

    public void Load(int giftId, string? pictureUrl)
    {
        gift = giftId;
        var themes = ThemeManager.Inst;
        var file = Utils.CombineCacheAssetPath(themes.GetCRMp4LocalURL($"{giftId}", FirstFilm));
        picture.Hide();
        player.Clear();
        goLoading.SetActive(!File.Exists(file));
        if (File.Exists(file))
            player.OnOpenVideoFile(file);
        else
            FileDownloader.Inst.StartDownload(themes.GetCRMp4Url($"{giftId}", FirstFilm), file, _ => Finish(), _ => Finish());

        void Finish()
        {
            if (this.Alive() == null || !IsActiveAndEnabled || gift != giftId)
                return;
            goLoading.SetActive(false);
            if (File.Exists(file))
                player.OnOpenVideoFile(file);
            else
                picture.LoadUrl(pictureUrl);
        }
    }
}
