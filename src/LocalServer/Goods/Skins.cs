using System.Globalization;
using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The skins that there are, which of them a player has, and what he puts on and takes off.</summary>
sealed class Skins(GoodsCatalogue goods, Purse purse, Wardrobe wardrobe, SkinFiles files, Claims claims)
{
    /// <summary>The client's sign for goods that there are only for some time.</summary>
    const int ForSomeTime = 12;

    /// <summary>The part of the price that is asked for somebody's first skin.</summary>
    const double FirstPart = 0.5;

    const string First = "first skin";

    /// <summary>The numbers that clients know languages by.</summary>
    static readonly (string Id, string Name)[] languages = [("1", "en"), ("2", "ar"), ("3", "es"), ("4", "pt")];

    IEnumerable<Good> All => goods.All.Where(good => Enum.IsDefined((SkinType)good.Kind));

    [Get(VornaSwaggerProtocal.SkinInfoModels, BeforeLogin = true)]
    public List<SkinInfoModel> List() => [.. All.Select((good, place) => new SkinInfoModel
    {
        id = good.Id,
        name = good.Name["en"],
        skinType = (int)good.Kind,
        skinQuality = good.Quality,
        isOnSale = true,
        isStoreShow = true,
        isCanBuy = !good.IsFree && good is { Vip: 0, Royal: 0, League: 0 },
        firstPayDisccount = true,
        count = good.Parts,
        diamondPrice = good.Diamonds,
        currencyPrice = good.Coins,
        imageUrl = files.PictureOf(good),
        fragmentImageUrl = files.PictureOf(good),
        fragmentImageUrl2 = files.PictureOf(good),
        sort = place,
        gotType = (int)WayTo(good),
        privilegeLevel = Math.Max(good.Royal, good.Vip),
        isLimitedTime = good.Days > 0,
        limitedTimeDays = good.Days,
        languageConfig = JsonSerializer.Serialize(languages.Select(language => new SkinLang { LanguageId = language.Id, Name = good.Name[language.Name], Content = "" }), JsonText.Options),
    })];

    [PageFacts("fragmentRule.html")]
    object Facts()
    {
        var parts = All.Select(static good => good.Parts).Where(static count => count > 1).ToArray();
        return new { least = parts.Min(), most = parts.Max() };
    }

    static SkinGotType WayTo(Good good) => good switch
    {
        { Royal: > 0 } => SkinGotType.Royal,
        { Vip: > 0 } => SkinGotType.Vip,
        { Parts: > 1, Kind: GoodsKind.Dice or GoodsKind.Pieces or GoodsKind.Bubbles or GoodsKind.Boards } => SkinGotType.Chest,
        _ => SkinGotType.Unknown,
    };

    static int LabelOf(Good good) => good switch
    {
        { Vip: 1 } => (int)SpineTag.VIP1,
        { Vip: 2 } => (int)SpineTag.VIP2,
        { Vip: > 2 } => (int)SpineTag.VIP3,
        { Days: > 0 } => ForSomeTime,
        _ => 0,
    };

    [HallCommand(Command.Skin)]
    public void Answer(Connection from, SkinRequest request)
    {
        var answer = new SkinResponse { Op = request.Op, Idx = from.PlayerId, skinId = request.skinId, skinType = request.skinType };
        var kind = (GoodsKind)request.skinType;
        switch ((SkinOp)request.Op)
        {
            case SkinOp.SList:
                answer.Skins.AddRange(All.Select(good => ItemOf(from.PlayerId, good)));
                answer.skinLables.AddRange(All.Select(LabelOf).Distinct().Where(static label => label > 0)
                    .Select(static label => new SkinLable { Id = label, imageUrl = label.ToString(CultureInfo.InvariantCulture) }));
                break;
            case SkinOp.SUse when wardrobe.Wear(from.PlayerId, kind, request.skinId):
                break;
            case SkinOp.STakeOff:
                wardrobe.TakeOff(from.PlayerId, kind);
                break;
            case SkinOp.SBuy when Enum.IsDefined(request.skinType) && goods.Find(kind, request.skinId) is { Parts: > 0 } good:
                answer.Code = Buy(from.PlayerId, good);
                break;
            case SkinOp.SUnlock when All.FirstOrDefault(good => good.Id == request.skinId) is { Parts: > 0 } good:
                answer.skinType = (SkinType)good.Kind;
                answer.Code = Unlock(from.PlayerId, good, new Amount(GoodsKind.SkinParts, good.Id, good.Parts));
                break;
            case SkinOp.SWearedIdListNew:
                answer.wearInfos.AddRange(wardrobe.WornBy(from.PlayerId).Where(worn => Enum.IsDefined((SkinType)worn.Key))
                    .Select(worn => new WearInfo { skinType = (SkinType)worn.Key, skinId = worn.Value }));
                break;
            default:
                answer.Code = goods.Find(kind, request.skinId) switch
                {
                    { Vip: > 0 } => ErrorCode.SkinVipLevelFail,
                    { Royal: > 0 } => ErrorCode.SkinNobelLevelFail,
                    _ => ErrorCode.SetInfoFaildForbidden,
                };
                break;
        }
        answer.expireTime = EndOf(from.PlayerId, (GoodsKind)answer.skinType, request.skinId);
        if (answer.Code != ErrorCode.NoneErroe)
            answer.Result = OperateResult.Failed;
        from.Send(answer);
    }

    /// <summary>The parts that are missing, each for its price; then the skin is whole.</summary>
    ErrorCode Buy(int player, Good good)
    {
        var owned = (int)Math.Min(good.Parts, purse.CountOf(player, GoodsKind.SkinParts, good.Id));
        var missing = good.Parts - owned;
        var cost = (long)(missing * (good.Diamonds > 0 ? good.Diamonds : good.Coins) * (HasBought(player) ? 1 : FirstPart));
        var price = good.Diamonds > 0 ? Amount.Diamonds(cost) : Amount.Coins(cost);
        if (good is not { Vip: 0, Royal: 0, League: 0 })
            return ErrorCode.SetInfoFaildForbidden;
        var answer = Unlock(player, good, price, new Amount(GoodsKind.SkinParts, good.Id, owned));
        if (answer == ErrorCode.NoneErroe)
            claims.Add(player, First);
        return answer;
    }

    bool HasBought(int player) => claims.CountOf(player, First) > 0;

    [HallMessage(MessageTypeV2.PlayerPrivilegeInfoCmd)]
    void TellRights(Connection from, GameHallV2.PrivilegeInfoRequest request)
    {
        from.Send(new GameHallV2.PrivilegeInfoResponse
        {
            privilegeInfoes = [new() { privilegeId = (int)UserPrivilegeType.FirstSkinPayDisscount, Num = FirstPart, isUse = HasBought(from.PlayerId) }],
        });
    }

    /// <summary>The price, or all its parts, for the skin. One that lasts only for some time can be had again, and then lasts longer.</summary>
    ErrorCode Unlock(int player, Good good, params Amount[] price)
    {
        if (good.Days == 0 && wardrobe.Has(player, good.Kind, good.Id))
            return ErrorCode.SetInfoFaildForbidden;
        var payment = purse.Trade(player, Reason.Shop, price, new Amount(good.Kind, good.Id, For: good.Days > 0 ? TimeSpan.FromDays(good.Days) : null));
        return payment == Payment.Done ? ErrorCode.NoneErroe : good.Diamonds > 0 ? ErrorCode.SkinBuyFailNoEnoughDiamond : ErrorCode.SkinBuyFailNoEnoughMoney;
    }

    /// <summary>In server seconds; 0 for what stays.</summary>
    int EndOf(int player, GoodsKind kind, int id) => (int)(purse.Find(player, kind, id)?.Until?.ToUnixTimeSeconds() ?? 0);

    SkinItem ItemOf(int player, Good good)
    {
        var parts = (int)purse.CountOf(player, GoodsKind.SkinParts, good.Id);
        return new SkinItem
        {
            skinId = good.Id,
            skinType = (SkinType)good.Kind,
            totalFragmentCount = parts,
            currentFragmentCount = parts,
            isUnlock = wardrobe.Has(player, good.Kind, good.Id),
            isInUse = wardrobe.WornBy(player, good.Kind) == good.Id,
            lableId = LabelOf(good),
            expireTime = EndOf(player, good.Kind, good.Id),
        };
    }
}
