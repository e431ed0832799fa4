using System.Collections;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The shields that keep bombs off. New ones fly in one after the other; one too many breaks at the last place.</summary>
public sealed class UITravelShields : BaseBehaviour
{
    const float ShieldTweenTime = 1.4f, MulShieldInterval = 0.3f, TipShowDuration = 2, AppearTime = 0.733f, FlyTime = 0.33f, LandTime = 0.167f, BreakTime = 0.1f, EffectTime = 1.1f, GrowTime = 0.3f;
    const float ShieldSpace = 56, StartPosX = 41, StartPosY = -32, InitScaleNormal = 0.51f, InitScaleLast = 2.4f, ShrinkTime = 0.1f;
    const string ShieldUnlockKey = "travel_shield_unlock", ShieldClickKey = "travel_click_shield";

    [Bind] readonly Node placeBlueprint = null!;
    [Bind] readonly Node shieldBlueprint = null!;
    [Bind] readonly Node AnimationFlag = null!;
    [Bind] readonly Node shieldVfxBlueprint = null!;
    [Bind] readonly Node shieldFlyBlueprint = null!;
    [Bind] readonly Node goTip = null!;
    [Bind] readonly Text txtTip = null!;
    [Bind] readonly Button btnShield = null!;

    readonly List<Node> shields = [], places = [];
    int currentShieldNum;

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static int GetShieldNum => (int)Math.Min(Data.GetProp(SlotMachineItemType.Shield), Data.shieldMax);

    protected override void OnCreated()
    {
        Bind(btnShield, ShowClickTips);
        foreach (var template in new[] { placeBlueprint, shieldBlueprint, shieldVfxBlueprint, shieldFlyBlueprint, goTip })
            template.SetActive(false);
    }

    protected override void OnEnabled()
    {
        GetComponent<TravelShieldBackground>()!.Show(Data.MaxShieldCache.Value);
        Hear<TurnSlotMachineResponse>(MessageTypeV2.TurnSlotMachine, TurnSlotRes);
        Hear<int>(EventEnum.UnlockShieldMaxNum, SetMaxShieldNum);
    }

    protected override void OnDisabled()
    {
        CancelTips();
        SceneNodeAgent.ReturnObjects(this);
    }

    // The row

    public static float GetShieldPosX(int i) => i * ShieldSpace + StartPosX;

    /// <summary>Where a shield is missing, its place is seen.</summary>
    void GrowToPlaces(int n)
    {
        var isMore = places.Count > 0;
        while (places.Count < n && placeBlueprint.Copy(Node) is { } place)
        {
            place.SetAsFirstSibling();
            place.AnchoredPosition = new Vector2(GetShieldPosX(places.Count), StartPosY);
            place.SetActive(true);
            if (isMore)
            {
                place.Scale = Vector2.Zero;
                place.ScaleTo(1, GrowTime).With(Eases.OutBack);
            }
            places.Add(place);
        }
    }

    void GrowToShieldNum(int n)
    {
        while (shields.Count < n && shieldBlueprint.Copy(Node) is { } shield)
        {
            shield.AnchoredPosition = new Vector2(GetShieldPosX(shields.Count), StartPosY);
            shields.Add(shield);
        }
    }

    void SyncToShieldNum(int n)
    {
        GrowToPlaces((int)Data.shieldMax);
        GrowToShieldNum(n);
        foreach (var (index, shield) in shields.Index())
            shield.SetActive(index < n);
        currentShieldNum = n;
    }

    public void OnRefreshShield() => SyncToShieldNum(GetShieldNum);

    /// <summary>So far from the end of the row.</summary>
    Vector2 RightOf(float back) => Node.LocalToWorld(new Vector2(Node.ReadsFromRight ? Node.Rect.X + back : Node.Rect.Max.X - back, Node.Rect.Centre.Y));

    public Vector2 GetRightShieldPos => RightOf(ShieldSpace / 2);

    void TurnSlotRes(TurnSlotMachineResponse reply)
    {
        if (!reply.itemInfoes.Exists(static item => item.slotMachineItemType == SlotMachineItemType.Shield))
            return;
        AnimationFlag.SetActive(false);
        TutorialController.Inst.StartTutorial(TutorialEnum.ShieldShow);
    }

    void SetMaxShieldNum(int max)
    {
        GetComponent<TravelShieldBackground>()!.GrowTo(max, GrowTime);
        SyncToShieldNum(GetShieldNum);
        if (Data.MaxShieldCache.Value >= max)
            return;
        Data.MaxShieldCache.Value = max;
        StartRoutine(TellOfPlace());
    }

    /// <summary>The new car with which it comes is seen first.</summary>
    IEnumerator TellOfPlace()
    {
        yield return Wait.While(static () => UITravel.Current?.Me.IsUpgradeOrRepairAnim == true);
        UITravel.Current?.Effects.PlayAt(GetRightShieldPos, "ShieldUnlocked", EffectTime);
        ShowTips(ShieldUnlockKey);
    }

    // The tip

    void ShowClickTips() => ShowTips(ShieldClickKey);

    void ShowTips(string key)
    {
        txtTip.Content = LocalizationManager.GetLocalizationData(key);
        WindowMotion.ShowFor(TipShowDuration, goTip);
    }

    void CancelTips() => WindowMotion.Show(goTip, false);

    // New ones

    public void ShowShieldEffect(long old, long now, Action? done)
    {
        var effects = UITravel.Current!.Effects;
        AniToNum(effects.Node, effects.Source.Position, (int)now, old == now, done);
    }

    /// <param name="aniNode">Over which they fly.</param>
    /// <param name="startPos">Where the reels have dropped them.</param>
    /// <param name="isExtra">One more than there is room for.</param>
    public void AniToNum(Node aniNode, Vector2 startPos, int count, bool isExtra, Action? callback)
    {
        if ((currentShieldNum < count || isExtra) && Node.ActiveInHierarchy)
        {
            StartRoutine(AniShield(aniNode, startPos, Math.Min(Data.shieldMax, count), isExtra, callback));
            return;
        }
        OnRefreshShield();
        callback?.Invoke();
    }

    IEnumerator AniShield(Node aniNode, Vector2 startPos, int grow, bool isExtra, Action? callback)
    {
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_GATHER_SHILED);
        GrowToShieldNum(grow);
        var (first, flyers) = (currentShieldNum, Math.Max(0, grow - currentShieldNum) + (isExtra ? 1 : 0));
        var large = SceneNodeAgent.FetchObject(aniNode, shieldVfxBlueprint, this);
        large?.Position = startPos;
        var motion = large?.GetComponentInChildren<Animator>();
        yield return Wait.Seconds(AppearTime);
        for (var i = first; i < grow; i++)
        {
            var slot = i;
            Fly(i, flyer => Land(flyer, slot));
            yield return Wait.Seconds(MulShieldInterval);
        }
        if (isExtra)
        {
            Fly(grow - 1, Break);
            yield return Wait.Seconds(MulShieldInterval + ShieldTweenTime);
        }
        else if (first >= grow)
        {
            Finish();
        }
        AnimationFlag.SetActive(true);

        void Fly(int slot, Action<Node> landed)
        {
            var isLast = --flyers == 0;
            if (isLast)
                motion?.SetTrigger("Out");
            if (SceneNodeAgent.FetchObject(aniNode, shieldFlyBlueprint, this) is not { } flyer)
                return;
            flyer.KillTweens();
            flyer.Position = startPos;
            flyer.Scale = new Vector2(isLast ? InitScaleLast : InitScaleNormal);
            if (isLast)
                flyer.ScaleTo(InitScaleNormal, ShrinkTime);
            flyer.MoveWorldTo(shields[Math.Max(0, slot)].Position, FlyTime).Then(() => landed(flyer));
        }

        void Land(Node flyer, int slot)
        {
            flyer.GetComponentInChildren<Animator>()?.SetTrigger("Success");
            After(LandTime, () =>
            {
                SceneNodeAgent.ReturnObject(this, flyer);
                shields[slot].SetActive(slot < GetShieldNum);
                if (slot + 1 < grow)
                    return;
                // That of the next spin can be known already: it flies later.
                SyncToShieldNum(Math.Min(grow, GetShieldNum));
                if (!isExtra)
                    Finish();
            }, $"land {slot}");
        }

        void Break(Node flyer)
        {
            MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_GATHER_SHILED_OUT);
            flyer.GetComponentInChildren<Animator>()?.SetTrigger("Fail");
            UITravel.Current?.Effects.PlayAt(RightOf(ShieldSpace), "ShieldBroken", EffectTime);
            After(BreakTime, () =>
            {
                SceneNodeAgent.ReturnObject(this, flyer);
                Finish();
            });
        }

        void Finish()
        {
            SceneNodeAgent.ReturnObject(this, large);
            callback?.Invoke();
        }
    }
}
