using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The endless pager of the games' tab: the board game on its even pages, the mini games on its odd ones. What stands above changes with it.
/// </summary>
public sealed class BattleEffectCtrler2 : BaseBehaviour
{
    const string TitleTweens = "hall title";
    const float Sensitivity = 0.001f, Smallest = 0.2f, Half = 0.5f, ShrinkTime = 0.1f, GrowTime = 0.2f, PlateWay = 157, m_delayResgiterTime = 1.5f;

    [Bind] readonly List m_list = null!;
    [Bind("tabs/m_bingo")] readonly Button m_bingo = null!;
    [Bind("tabs/m_pelmar")] readonly Button m_pelmar = null!;
    [Bind("m_bingo/on")] readonly Node m_highBingo = null!;
    [Bind("m_pelmar/on")] readonly Node m_highPelmar = null!;
    [Bind("m_bingo/off")] readonly Node lowBingo = null!;
    [Bind("m_pelmar/off")] readonly Node lowPelmar = null!;
    [Bind("tabs/plate")] readonly Node plate = null!;
    [Bind] readonly Node m_titlePelmar = null!;
    [Bind] readonly Node m_titleBingo = null!;

    GameID m_curGameID;
    int player;
    float m_pressedPosX;

    protected override void OnCreated()
    {
        (m_curGameID, player) = (SceneLoader.GetPlazaName(), PlayerData.Inst.id);
        if (m_curGameID == GameID.BINGO)
        {
            m_titlePelmar.Scale = Vector2.Zero;
            m_titleBingo.Scale = Vector2.One;
        }
        SetBtnStatus(m_curGameID);
        m_list.onSnapped.Add(SnapFinsh);
        m_list.onNearestChanged.Add(OnNearestChanged);
        m_list.onDragBegan.Add(OnBeginDrag);
        m_list.onDragEnded.Add(() => After(0.1f, OnDelayEnd));
        After(m_delayResgiterTime, DelayResgiter);
    }

    /// <summary>The pages are made in the frame after the one in which the hall wakes: both at once would jerk.</summary>
    protected override void OnStarted()
    {
        m_list.Init(-1, static index => PageOf(index), static (list, index) => list.NewItem(index % 2 == 0 ? "Pelmar" : "Bingo"));
        if (m_curGameID == GameID.BINGO)
            m_list.MoveTo(1);
    }

    /// <summary>A tap that was meant for the window before does not turn the page.</summary>
    void DelayResgiter()
    {
        m_bingo.onClick.Add(OnBingoDown);
        m_pelmar.onClick.Add(OnPelmarDown);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnBattleEffectChange, TaskJump);
        Hear(EventEnum.HallScrollToBingo, OnBingoDown);
    }

    /// <summary>Whoever signs in from the hall of a guest is already himself when that closes.</summary>
    protected override void OnDisabled()
    {
        if (PlayerData.Inst.id == player)
            SceneLoader.SetPlazaName(m_curGameID, true);
    }

    static GameID PageOf(int index) => index % 2 == 0 ? GameID.LUDO : GameID.BINGO;

    Node TitleOf(GameID game) => game == GameID.BINGO ? m_titleBingo : m_titlePelmar;

    // Tabs

    public void TaskJump(GameID game)
    {
        if (game == GameID.BINGO)
            OnBingoDown();
        else if (game == GameID.LUDO)
            OnPelmarDown();
    }

    void OnBingoDown()
    {
        if (!Turn(GameID.BINGO, 1))
            return;
        TrackEventManager.TagClick("battle", "bingo_click", "100023");
        TrackEventManager.PostEventImmediatelyLimitWin("battle", "1000024", true, BattleType.Bingo, "btn_name", "btn_bingo", "btn_id", "100315");
    }

    void OnPelmarDown()
    {
        if (Turn(GameID.LUDO, -1))
            TrackEventManager.TagClick("battle", "pelmar_click", "100024");
    }

    bool Turn(GameID game, int way)
    {
        if (m_curGameID == game)
            return false;
        var (old, next) = (TitleOf(m_curGameID), TitleOf(game));
        m_curGameID = game;
        m_list.SnapTo(PageOf(m_list.NearestIndex) == game ? m_list.NearestIndex : m_list.NearestIndex + way);
        SetBtnStatus(game);
        Tweens.Kill(TitleTweens);
        old.ScaleTo(Half, ShrinkTime).Named(TitleTweens).Then(() =>
        {
            old.Scale = Vector2.Zero;
            next.ScaleTo(1, GrowTime).With(Eases.OutBack).Named(TitleTweens);
        });
        return true;
    }

    /// <summary>Marks the tab. Its red mark goes for good when the mini games are shown for the first time.</summary>
    void SetBtnStatus(GameID game)
    {
        var isBingo = game == GameID.BINGO;
        m_highBingo.SetActive(isBingo);
        lowBingo.SetActive(!isBingo);
        m_highPelmar.SetActive(!isBingo);
        lowPelmar.SetActive(isBingo);
        if (isBingo)
            PlayerPrefsUtil.SetIntWithID(PPDefine.int_mingameEntranceTabRedPoint, 1, "");
    }

    // Dragging

    void OnBeginDrag()
    {
        EventManager.Inst.IsMainUIMoving.Invoke(true, GameID.LUDO);
        m_pressedPosX = Pointer.Position.X;
    }

    /// <summary>The title shrinks under the finger, and the golden plate follows the pages.</summary>
    protected override void OnUpdate()
    {
        plate.AnchoredPosition = plate.AnchoredPosition with { X = PlateWay * (2 * BingoPart - 1) };
        if (m_list.View.IsDragging)
            TitleOf(m_curGameID).Scale = new Vector2(Math.Clamp(1 - Math.Abs(Pointer.Position.X - m_pressedPosX) * Sensitivity, Smallest, 1));
    }

    void OnDelayEnd() => ShowTitle(PageOf(m_list.GoalIndex));

    /// <summary>The tab is marked on which the plate lies. After a flick the pages go on when the finger has left.</summary>
    void OnNearestChanged(ListItem page)
    {
        SetBtnStatus(PageOf(page.Index));
        if (!m_list.View.IsDragging && PageOf(page.Index) != m_curGameID)
            ShowTitle(PageOf(page.Index));
    }

    void ShowTitle(GameID game)
    {
        var (old, next) = (TitleOf(m_curGameID), TitleOf(game));
        if (game != m_curGameID)
        {
            Tweens.Kill(TitleTweens);
            (old.Scale, next.Scale) = (Vector2.Zero, old.Scale);
            m_curGameID = game;
        }
        next.ScaleTo(1, GrowTime).Named(TitleTweens);
    }

    void SnapFinsh(ListItem page)
    {
        ShowTitle(PageOf(page.Index));
        SceneLoader.SetPlazaName(m_curGameID, true);
        SetBtnStatus(m_curGameID);
        EventManager.Inst.IsMainUIMoving.Invoke(false, m_curGameID);
    }

    /// <summary>How far the nearest page is from its place. It is asked in every frame.</summary>
    float Shift
    {
        get
        {
            for (var i = 0; i < m_list.Shown.Count; i++)
            {
                if (m_list.Shown[i] is var page && page.Index == m_list.NearestIndex)
                    return page.Node.AnchoredPosition.X - page.Node.Pivot.X * page.Length + m_list.View.Content!.AnchoredPosition.X;
            }
            return 0;
        }
    }

    /// <summary>How much of what is seen are the mini games.</summary>
    float BingoPart
    {
        get
        {
            var away = Math.Min(1, Math.Abs(Shift) / m_list.Node.Size.X);
            return m_list.NearestIndex % 2 == 0 ? away : 1 - away;
        }
    }
}
