using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>All travellers, or the player's friends, by their stars.</summary>
public sealed class UITravelRankDetail : FixedUIBase, IOpensWith<TravelRankType>
{
    const int OnPodium = 3, LastPlace = 1000;
    const string Star = "Textures/Look/star";

    [Bind] readonly Button rule = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Node podium = null!;
    [Bind("podium/*")] readonly RankTop3Widget[] top3 = null!;
    [Bind] readonly List ranksco = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Node own = null!;
    [Bind] readonly RankItemNew m_myrankItem = null!;

    TravelRankType rankType;
    List<TravelFunRankInfoModel> datas = [];

    static VornaTravelLogic Logic => VornaTravelLogic.Inst;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void InitComponent()
    {
        Bind(rule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(rankType == TravelRankType.Global ? H5RuleType.TravelGlobalRank : H5RuleType.TravelFriendRank)));
        ranksco.Rows(() => datas.Skip(OnPodium).ToArray(), static line => line.accountId, static (RankItemNew row, TravelFunRankInfoModel line) =>
            row.ShowStars(GetPlayerShowInfo(line), line.rankNo, null, line.starNum));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(Logic.LogicData.globalRankModel, list => Take(TravelRankType.Global, list));
        Hear(Logic.LogicData.friendRankModel, list => Take(TravelRankType.Friend, list));
        Hear(Logic.LogicData.myRankModel, MyRankModelValueChanged);
        // Who he is there is forgotten with the line.
        Hear<TravelFunGame.LoginResponse>(MessageTypeV2.LoginTravelFun, _ => AskAgain());
    }

    public void Display(TravelRankType type)
    {
        rankType = type;
        title.Key = type == TravelRankType.Global ? "travel_rank_world" : "travel_rank_friends";
        Refresh(null);
    }

    protected override void Ask()
    {
        Logic.GetTravelFunRankAccountInfo();
        if (rankType == TravelRankType.Global)
            Logic.GetTravelFunGlobalRank();
        else
            Logic.GetTravelFunFriendRank();
    }

    void Take(TravelRankType type, List<TravelFunRankInfoModel>? list)
    {
        if (type == rankType && list != null)
            Refresh(list);
    }

    void Refresh(List<TravelFunRankInfoModel>? list)
    {
        // Whoever stands far behind is only told how he does.
        datas = [.. (list ?? []).Where(static line => line.rankNo <= LastPlace)];
        loading.SetActive(list == null);
        podium.SetActive(list != null);
        foreach (var (index, place) in top3.Index())
        {
            if (datas.ElementAtOrDefault(index) is { } line)
                place.InitRank(GetPlayerShowInfo(line), KestroHelper.ShortSum(line.starNum), Star);
            else
                place.Clear(Star);
        }
        ranksco.Refresh();
        MyRankModelValueChanged(list?.Find(static line => line.accountId == PlayerData.Inst.id) ?? Logic.LogicData.myRankModel.Value);
    }

    void MyRankModelValueChanged(TravelFunRankInfoModel? model)
    {
        own.SetActive(model != null);
        if (model == null)
            return;
        // Among friends his place is another one than in the world.
        var place = datas.Find(static line => line.accountId == PlayerData.Inst.id)?.rankNo ?? (rankType == TravelRankType.Global ? model.rankNo : 0);
        m_myrankItem.ShowStars(PlayerData.Inst.m_playershowInfo ?? GetPlayerShowInfo(model), place, place > LastPlace ? $"{LastPlace}+" : null, model.starNum);
    }

    /// <summary>A line says that a name shines, but not how: those of the highest VIP level do.</summary>
    static NameEffectEnum ColoursOf(TravelFunRankInfoModel line) => line is { vipId: (int)VIPLevel.VIP3, nicknameStatus: 1 } ? NameEffectEnum.Vip3 : NameEffectEnum.None;

    static PlayerShowInfo GetPlayerShowInfo(TravelFunRankInfoModel line) => new()
    {
        Idx = (int)line.accountId,
        prettyId = (int)line.prettyId,
        nikeName = line.name ?? "",
        nicknameStatus = line.nicknameStatus,
        useSkinProto = new() { colorfulNickname = (int)ColoursOf(line) },
        faceId = line.avatarFrameId,
        faceUrl = line.headerUrl ?? "",
        vipLevel2 = line.vipId,
        Level = line.levelId,
        Country = line.nationalityID,
    };
}
