using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The two dice of a seat. The own ones are the button that throws.</summary>
public sealed class Dice : BaseBehaviour
{
    /// <summary>The shortest roll, counted from the tap.</summary>
    const float DiceTime = 0.5f;
    const float ScaleTime = 0.2f;
    const float ReadTime = 0.3f;
    const float AppearTime = 0.15f;
    const float LeanAngle = 7;

    /// <summary>So long before it lands a die turns to its face.</summary>
    const float RestTime = 0.35f;

    const string GoldenPlate = "#B8680A #7E3D00";

    [Bind] Node nodeRoot = null!;
    [Bind] Node m_arrow = null!;
    [Bind] Image m_addDice = null!;
    [Bind("m_addDice/Text")] Text m_addDiceTxt = null!;
    [Bind] Image m_bg = null!;
    [Bind] Button m_btn = null!;
    [Bind] SpineCtrl[] m_spine = [];
    [Bind] Node m_diceScale = null!;
    [Bind] string plate = "glass";
    [Bind] Vector2 smallDicePos;
    AlphaGroup canvasGroup = null!;

    readonly int[] m_netDiceNum = new int[2];
    readonly int[] m_netShowDiceNum = new int[2];
    int m_sitId;
    int m_playerId;
    bool isMyself, isGolden, hasReward;

    /// <summary>The two plates: under the dice alone, and with steps won beside them.</summary>
    (Vector2 Place, Vector2 Size) plain, wide;
    double clickTime;
    Sequence? roll;

    public bool IsShown => nodeRoot.ActiveSelf;

    /// <summary>What lies under the dice.</summary>
    public Node Plate => (hasReward ? m_addDice : m_bg).Node;

    /// <summary>In the scene.</summary>
    public Vector2 Place => m_diceScale.LocalToWorld(m_diceScale.Rect.Centre);

    protected override void OnCreated()
    {
        canvasGroup = nodeRoot.GetOrAddComponent<AlphaGroup>();
        (plain, wide) = (PlaceOf(m_bg), PlaceOf(m_addDice));
        m_btn.Interactable = false;
        m_btn.onClick.Add(OnClickDice);
        canvasGroup.Alpha = m_playerId == 0 ? 0 : 1;
    }

    /// <summary>A seat without a player shows no dice.</summary>
    protected override void OnStarted()
    {
        if (m_playerId == 0)
            HideDice();
    }

    static (Vector2 Place, Vector2 Size) PlaceOf(Image plate) => (plate.Node.AnchoredPosition, plate.Node.SizeDelta);

    protected override void OnEnabled()
    {
        var events = EventManager.Inst;
        Hear(events.OnThrowResult, OnDiceResult);
        Hear(events.LudoStartRevert, LudoBack);
        Hear(events.OnPieceMoveStart, OnPieceMoveStart);
        Hear(events.OnPlayerThrowStart, OnPlayerThrowStart);
        Hear(events.OnPlayerRethrow, OnPlayerRethrow);
        Hear<Piece, int>(EventEnum.ChessMoveFinish, OnChessMoveFinish);
        Hear<int, int, int>(EventEnum.PelmarUseProp, OnMagicPropUse);
    }

    protected override void OnDisabled() => Reset();

    public void Reset()
    {
        roll?.Kill();
        nodeRoot.KillTweens(complete: true);
    }

    public void SetDiceInfo(int sitId, int pId, bool myself)
    {
        m_sitId = sitId;
        m_playerId = pId;
        isMyself = myself;
        nodeRoot.SetActive(myself);
        if (!myself)
            return;
        nodeRoot.GetOrAddComponent<AlphaGroup>().Alpha = 1;
        ShowUsed(true);
    }

    // The turn

    public void ActiveDice()
    {
        m_netDiceNum[0] = m_netDiceNum[1] = 0;
        nodeRoot.KillTweens();
        if (!nodeRoot.ActiveSelf)
            canvasGroup.Alpha = 0;
        nodeRoot.SetActive(true);
        FadeTo(1, AppearTime);
        ShowStyle();
        ShowUsed(false);
        DisactiveReward();
        if (!isMyself || !m_spine[0].IsRotate)
            WaitForThrow();
        if (!isMyself)
            return;
        m_btn.Interactable = !LDGameManager.Inst.IsAuto;
        SetArrowStatus(!LDGameManager.Inst.IsAuto);
    }

    Tween FadeTo(float alpha, float seconds) => Tweens.Value(canvasGroup.Alpha, alpha, seconds, alpha => canvasGroup.Alpha = alpha).On(nodeRoot);

    void WaitForThrow()
    {
        ShowIdle();
        m_spine[0].Rock(LeanAngle);
        m_spine[1].Rock(-LeanAngle);
    }

    public void DisInteractable()
    {
        m_btn.Interactable = false;
        SetArrowStatus(false);
    }

    public void DisactiveDice()
    {
        EndTurn();
        if (isMyself)
            RevertToDisInteractable();
        else
            HideDice();
    }

    public void HideDice()
    {
        nodeRoot.SetActive(false);
        EndReward();
    }

    public void FadeAway() => FadeTo(0, LDConfig.diceFade).Then(HideDice);

    /// <summary>The own dice always lie beside the head; those of the others come with their turn.</summary>
    public void ShowOwn()
    {
        if (!isMyself || nodeRoot.ActiveSelf)
            return;
        nodeRoot.SetActive(true);
        canvasGroup.Alpha = 0;
        FadeTo(1, AppearTime);
    }

    public void SetArrowStatus(bool show) => m_arrow.SetActive(show);

    void RevertToDisInteractable()
    {
        ShowStyle();
        ShowUsed(true);
        ShowIdle();
        DisactiveReward();
        DisInteractable();
    }

    void OnPlayerThrowStart(int pId)
    {
        if (pId == m_playerId)
            return;
        // Those of the others fade away as they are.
        if (isMyself)
            RevertToDisInteractable();
        else
            FadeAway();
    }

    void OnPieceMoveStart(int pid)
    {
        if (pid != m_playerId)
            DisInteractable();
    }

    void OnPlayerRethrow(int playerId)
    {
        if (playerId != m_playerId)
            return;
        ShowUsed(false);
        ShowIdle();
    }

    // Throwing

    void OnClickDice()
    {
        if (m_spine[0].IsRotate || !GameNet.Inst.IsOpen())
            return;
        SetArrowStatus(false);
        PlayDiceAni();
        GameNet.Inst.SendThrow(false);
        clickTime = Clock.Time;
    }

    void PlayDiceAni()
    {
        ShowUsed(false);
        m_spine[1].ShowDiceRotate(1, false);
        m_spine[0].ShowDiceRotate(0, true);
        m_diceScale.ScaleTo(1.18f, ScaleTime);
        m_diceScale.MoveTo(Vector2.Zero, ScaleTime);
    }

    /// <summary>Rolls to the numbers that the server threw; the message is released when they can be read.</summary>
    public void OnDiceResult(int pId, int diceNum, int diceNum1)
    {
        if (pId != m_playerId || diceNum < 1)
            return;
        LDGameManager.Inst.IsThrowShown = true;
        var handOut = GameNet.Inst.HandOut;
        DisactiveReward();
        (m_netDiceNum[0], m_netDiceNum[1]) = (diceNum, diceNum1);
        (m_netShowDiceNum[0], m_netShowDiceNum[1]) = (diceNum, diceNum1);

        var wait = DiceTime;
        if (m_spine[0].IsRotate)
            wait = Math.Max(0, DiceTime - (float)(Clock.Time - clickTime));
        else
            PlayDiceAni();

        DisInteractable();
        roll?.Kill();
        var turning = Math.Max(0, wait + ScaleTime - RestTime);
        roll = Tweens.Sequence()
            .Pause(turning)
            .Call(() => TurnToFaces(wait + ScaleTime - turning))
            .Pause(wait - turning)
            .Append(m_diceScale.ScaleTo(1, ScaleTime))
            .Call(Land)
            .Pause(ReadTime);
        roll.Then(() => GameNet.Inst.NextMsg(handOut)).On(Node);
    }

    void TurnToFaces(float seconds)
    {
        for (var i = 0; i < m_spine.Length; i++)
            m_spine[i].ComeToRest(m_netShowDiceNum[i], seconds);
    }

    void Land()
    {
        var isDouble = m_netShowDiceNum[0] == m_netShowDiceNum[1];
        for (var i = 0; i < m_spine.Length; i++)
            m_spine[i].ShowDice(m_netShowDiceNum[i], isDouble && i == 0);
        if (isDouble)
            EventManager.Invoke(EventEnum.DoubleDiceNormalPlay, m_sitId);
        EventManager.Invoke(EventEnum.PelmarDiceFinish, m_sitId);
    }

    // Using the numbers

    void OnChessMoveFinish(Piece piece, int diceNum)
    {
        if (m_playerId != LDGameManager.Inst.FocusPlayerId)
            return;
        if (diceNum == LDConfig.flyNumLabel)
            diceNum = 5;
        var used = Array.IndexOf(m_netDiceNum, diceNum);
        if (used >= 0 && diceNum > 0)
        {
            FinishDiceNum(used);
        }
        else if (m_netDiceNum[0] > 0 && m_netDiceNum[1] > 0 && m_netDiceNum.Sum() == diceNum)
        {
            FinishDiceNum(0);
            FinishDiceNum(1);
        }
    }

    public void FinishDiceNum(int index)
    {
        m_netDiceNum[index] = 0;
        m_spine[index].SetUsed(true);
    }

    /// <summary>The server has the last word about what was thrown, won or asked for before the line broke.</summary>
    void EndTurn()
    {
        roll?.Kill();
        EndReward();
        m_diceScale.Scale = Vector2.One;
        DisInteractable();
    }

    /// <summary>Shows what the server knows of the dice, and of steps won, after a reconnect.</summary>
    public void RestoreDiceNum(List<DiceInfo> info)
    {
        EndTurn();
        nodeRoot.KillTweens();
        canvasGroup.Alpha = 1;
        nodeRoot.SetActive(true);
        // His throw was lost with the line.
        if (info.Count == 0)
            ShowIdle();
        if (info.Count > m_spine.Length)
            ShowReward(info[^1].Num);
        for (var i = 0; i < Math.Min(info.Count, m_spine.Length); i++)
        {
            var isUsable = info[i].State == 0;
            m_netDiceNum[i] = m_netShowDiceNum[i] = isUsable ? info[i].Num : -1;
            m_spine[i].StopRotate();
            m_spine[i].ShowDice(info[i].Num, false);
            m_spine[i].SetUsed(!isUsable);
        }
        // They can be from a throw that was never seen here.
        if (info.Count > 0)
        {
            isGolden = info[0].isGolden;
            ShowStyle();
        }
    }

    void LudoBack()
    {
        EndTurn();
        m_netDiceNum[0] = m_netDiceNum[1] = 0;
        ShowUsed(false);
        ShowIdle();
    }

    void ShowIdle()
    {
        foreach (var die in m_spine)
            die.ShowIdleDice();
    }

    void ShowUsed(bool used)
    {
        foreach (var die in m_spine)
            die.SetUsed(used);
    }

    // Steps won

    public void ShowReward(int num)
    {
        m_addDiceTxt.Content = $"+{num}";
        hasReward = true;
        m_bg.Node.SetActive(false);
        m_addDice.Node.SetActive(true);
        m_addDice.Node.KillTweens();
        Stretch(0, 1, 0.3f).With(Eases.OutBack);
        m_diceScale.ScaleTo(0.6f, ScaleTime);
        m_diceScale.MoveTo(smallDicePos, ScaleTime);
    }

    public void DisactiveReward()
    {
        if (!hasReward)
            return;
        hasReward = false;
        m_addDice.Node.KillTweens();
        Stretch(1, 0, ScaleTime).Then(() =>
        {
            m_addDice.Node.SetActive(false);
            m_bg.Node.SetActive(true);
        });
        m_diceScale.ScaleTo(1, ScaleTime);
        m_diceScale.MoveTo(Vector2.Zero, ScaleTime);
    }

    void EndReward()
    {
        DisactiveReward();
        m_diceScale.KillTweens(complete: true);
        m_addDice.Node.KillTweens(complete: true);
    }

    /// <summary>The plate makes room for the steps that were won, or closes up.</summary>
    Tween Stretch(float from, float to, float seconds) => Tweens.Value(from, to, seconds, part =>
    {
        m_addDice.Node.AnchoredPosition = Vector2.Lerp(plain.Place, wide.Place, part);
        m_addDice.Node.SizeDelta = Vector2.Lerp(plain.Size, wide.Size, part);
        m_addDiceTxt.Node.Scale = new Vector2(Math.Max(0, part));
    }).On(m_addDice.Node);

    /// <summary>Golden dice keep their looks until the numbers that they threw have been walked.</summary>
    public void UpdateDiceStyle(bool isGolden)
    {
        this.isGolden = isGolden;
        if (isGolden || m_netDiceNum.Max() <= 0)
            ShowStyle();
    }

    void ShowStyle()
    {
        m_bg.Fill = m_addDice.Fill = isGolden ? GoldenPlate : plate;
        foreach (var die in m_spine)
            die.SetGold(isGolden);
    }

    void OnMagicPropUse(int sitId, int propId, int num)
    {
        if (sitId == m_sitId && propId == LDConfig.Dice)
            UpdateDiceStyle(num > 0);
    }

    /// <summary>The house's own serve until those of the skin are there.</summary>
    public void SetDiceAsset(int skinId)
    {
        AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(Node);
        OnSkinBundle(null);
        if (skinId is not (0 or DiceManager.DefaultSkin))
            AssetBundleManager.Inst.LoadAssetBundle<DiceBundle>(skinId, Node, OnSkinBundle);
    }

    /// <summary>The template of what these dice bring when both show the same; null for the usual.</summary>
    public string? DoubleEffect { get; private set; }

    void OnSkinBundle(DiceBundle? data)
    {
        DoubleEffect = data?.vfxData;
        foreach (var die in m_spine)
            die.LoadAsset(data);
    }
}
