using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>A page of the ranks by diamonds: the first three on a podium, the others below, and the own place. Each day, week and month has ranks of its own.</summary>
public abstract class UIDiamondRankBase : BaseBehaviour
{
    const int Podium = 3, LastMinute = 60;

    /// <summary>So long those of the time before stay, for the answer to take their place.</summary>
    const float Moment = 0.3f;

    [Bind] readonly TabGroup times = null!;
    [Bind] readonly Text left = null!;
    [Bind("podium/*")] readonly DiamondTop3[] m_top3 = null!;
    [Bind] readonly List mLoopListView = null!;
    [Bind] readonly Node m_noDataTips = null!;
    [Bind] readonly Node own = null!;
    [Bind("own/m_myRank")] readonly DiamondRankItem m_myRank = null!;

    IReadOnlyList<DiamondPlace> places = [];
    long? ownId;

    /// <summary>When these ranks end; 0 when that isn't told.</summary>
    long end;

    /// <summary>Somebody has turned to this page.</summary>
    bool isWanted;

    protected static RoomData Room => RoomLogic.Inst.LogicData;

    protected abstract DiamondRankType m_myRankType { get; }

    /// <summary>Null while nobody has asked for it.</summary>
    protected abstract ClientDiamondRank? Known(int time);

    protected virtual bool TellsTimeLeft => true;

    DiamondRankTime m_currentRankTime => (DiamondRankTime)times.index;

    protected override void OnCreated()
    {
        mLoopListView.Rows(() => places.Skip(Podium).ToArray(), static place => place.Id, (DiamondRankItem row, DiamondPlace place) =>
        {
            row.GetComponent<Image>()!.Style = place.Id == ownId ? "row self" : "row";
            row.SetInfo(place);
        });
        times.OnValueChanged.Add(_ =>
        {
            if (isWanted)
                UpdateView();
        });
    }

    protected override void OnEnabled()
    {
        Hear(Room.diamondRank, RankDataCallBack);
        Hear(EventManager.Inst.ChangeRoomRankView, ChangeRankView);
        EachSecond(ShowTimeLeft);
    }

    void ShowTimeLeft() => left.Content = end == 0 ? ""
        : TextFormat.Fill(LocalizationManager.GetLocalizationData("charmrank_lefttime"), TimeHelper.TimeSpan(Math.Max(LastMinute, end - TimeHelper.ServerSeconds)));

    /// <summary>What is known needs no question.</summary>
    public void UpdateView()
    {
        isWanted = true;
        // The tabs choose the first time by themselves.
        if (times.selectedTab == null)
            return;
        (RoomDiamondRankData.Inst.rankType, RoomDiamondRankData.Inst.rankTime) = (m_myRankType, m_currentRankTime);
        CancelScheduled(nameof(Await));
        if (Room.GetRankIsRequire((int)m_myRankType, (int)m_currentRankTime))
        {
            EventManager.Inst.ChangeRoomRankView.Invoke();
            return;
        }
        if (places.Count == 0)
            Await();
        else
            After(Moment, Await);
        var time = m_currentRankTime;
        RoomLogic.Inst.RequestDiamondRank((int)m_myRankType, (int)time, failure: () =>
        {
            if (!IsDestroyed && time == m_currentRankTime)
            {
                CancelScheduled(nameof(Await));
                Show([], null);
            }
            UIManager.Inst.ToastByID("ids_toast_noNetError");
        });
    }

    void Await()
    {
        Show([], null);
        m_noDataTips.SetActive(false);
        foreach (var place in m_top3)
            place.Await();
    }

    void ChangeRankView() => RankDataCallBack(Known((int)m_currentRankTime));

    /// <summary>Pages of another kind, and of a time that he has left meanwhile, are not for this one.</summary>
    void RankDataCallBack(ClientDiamondRank? rank)
    {
        if (rank == null || rank.GetRankType() != (int)m_myRankType || rank.GetRankTime() != (int)m_currentRankTime)
            return;
        CancelScheduled(nameof(Await));
        Show(rank.Places, rank.Own, TellsTimeLeft ? rank.GetCharmRankEndTime() : 0);
    }

    void Show(IReadOnlyList<DiamondPlace> found, DiamondPlace? mine, long until = 0)
    {
        if (places.Count == 0 && found.Count > 0)
            WindowMotion.Fade(mLoopListView.Node.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        var isOther = places != found;
        (places, ownId) = (found, mine?.Id);
        end = until;
        ShowTimeLeft();
        m_noDataTips.SetActive(places.Count <= Podium);
        foreach (var (index, place) in m_top3.Index())
            place.SetInfo(places.ElementAtOrDefault(index));
        mLoopListView.Refresh(fromTop: isOther);
        m_myRank.SetInfo(mine);
        WindowMotion.Show(own, mine != null);
        mLoopListView.Node.OffsetMin = mLoopListView.Node.OffsetMin with { Y = mine == null ? 0 : own.Size.Y };
    }
}

/// <summary>The rooms in which most diamonds are given.</summary>
public sealed class DiamondRoomRank : UIDiamondRankBase
{
    protected override DiamondRankType m_myRankType => DiamondRankType.RoomRank;
    protected override bool TellsTimeLeft => false;
    protected override ClientDiamondRank? Known(int time) => Room.GetRoomRanks(time);
}

/// <summary>Who gives most diamonds.</summary>
public sealed class DiamondSendGiftRank : UIDiamondRankBase
{
    protected override DiamondRankType m_myRankType => DiamondRankType.BigSpender;
    protected override ClientDiamondRank? Known(int time) => Room.GetSendGiftRanks(time);
}

/// <summary>Who is given most diamonds.</summary>
public sealed class DiamondGetGiftRank : UIDiamondRankBase
{
    protected override DiamondRankType m_myRankType => DiamondRankType.CharmRank;
    protected override ClientDiamondRank? Known(int time) => Room.GetGiftRanks(time);
}
