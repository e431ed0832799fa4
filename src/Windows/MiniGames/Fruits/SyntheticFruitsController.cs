using System.Numerics;
using MiniGame;
using SyntheticFruits;
using static SyntheticFruits.SynthetisFruitsDefine;

namespace Vorna;

/// <summary>Turns the player's taps into drops, counts what merges, and carries out the helpers.</summary>
public sealed class SyntheticFruitsController : MiniGameController
{
    const float NextFruit = 0.5f, BeforeClearing = 0.5f, BombFlies = 1;

    readonly UISyntheticFruits ui;
    float lastX;
    bool isClearing;

    /// <summary>Until it bursts no fruit falls, so that a second tap on its target does nothing.</summary>
    bool isBombFlying;

    public SyntheticFruitsController(UISyntheticFruits ui) : base(SyntheticFruitsLogic.Inst)
    {
        this.ui = ui;
        (Jar.Landed, Jar.Merged, Jar.Full, Jar.MayMerge) = (_ => OnLanded(), OnMerged, OnFull, () => !isClearing);
        SyntheticFruitsLogic.Inst.SpellPropSkill = SpellPropSkill;
    }

    static SyntheticFruitsData Data => SyntheticFruitsLogic.Inst.LogicData;

    static FruitJar Jar => Data.Jar;

    public static FruitsSkillMarkedSuspend SkillCurState => Data.WaitingHelper;

    /// <summary>The jar stands still while the player thinks about going on, and when it is over.</summary>
    public bool Runs => CurState == MiniGameState.Playing || isClearing;

    public override void ResetData()
    {
        base.ResetData();
        (isClearing, isBombFlying, lastX) = (false, false, 0);
        SetSkillState(FruitsSkillMarkedSuspend.None);
    }

    // Drops

    bool MayDrop => CurState == MiniGameState.Playing && SkillCurState == FruitsSkillMarkedSuspend.None && !isBombFlying && Jar.Held != null;

    /// <param name="place">In the jar.</param>
    public void OnFruitWidgetDrag(Vector2 place)
    {
        if (!MayDrop)
            return;
        Jar.Aim(place.X);
        lastX = place.X;
    }

    public void OnFruitWidgetEndDrag(Vector2 place)
    {
        if (SkillCurState != FruitsSkillMarkedSuspend.None)
        {
            OnTarget(place);
            return;
        }
        if (!MayDrop)
            return;
        OnFruitWidgetDrag(place);
        var from = Jar.Held!.Place;
        Jar.Release(Data.Luck);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.SyntheticFruitsFalldown);
        var score = Data.AddScore(SynthetisScoreType.DropScore, Data.CurrentFruitIndex);
        Data.TakeDrop();
        ui.ShowNextFruit(Data.NextFruitIndex);
        ui.AddScore(score, from, 0);
        Jar.After(NextFruit, () =>
        {
            Jar.Hold(Data.CurrentFruitIndex, lastX);
            SyntheticFruitsLogic.Inst.SaveOnTheWay();
        });
    }

    public void SyncFruitSelector(int level)
    {
        Data.SyncFruitSelector(level);
        ui.ShowNextFruit(level);
    }

    void OnLanded() => MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationPlace);

    void OnMerged(Fruit fruit)
    {
        Data.CountMerge();
        var score = Data.AddScore(SynthetisScoreType.SynthetisScore, fruit.Level);
        MusicManager.Inst.PlayRising(SoundDefine.EliminationBlockElimination, fruit.Level - 1);
        ui.ShowGrown(fruit, score);
    }

    // The end, and on

    void OnFull()
    {
        if (CurState == MiniGameState.Playing)
            GameOver(false);
    }

    /// <summary>A helper that is used up already waits for whoever goes on.</summary>
    public override void GameOver(bool forceGiveUp)
    {
        base.GameOver(forceGiveUp);
        if (CurState != MiniGameState.WaitingRevive)
            SetSkillState(FruitsSkillMarkedSuspend.None);
    }

    /// <summary>What lies in the upper third goes, one after the other. It is saved at once as if all of it had gone.</summary>
    public override void OnRevived()
    {
        if (CurState != MiniGameState.WaitingRevive || isClearing)
            return;
        isClearing = true;
        var high = Jar.LetGo(static fruit => fruit.Place.Y > FruitJar.Line * ReviveLine);
        SyntheticFruitsLogic.Inst.SaveOnTheWay();
        Jar.After(BeforeClearing, () => TakeAway(high, () =>
        {
            isClearing = false;
            SetState(MiniGameState.Playing);
            ResumeHelper();
            SyntheticFruitsLogic.Inst.SaveOnTheWay();
        }));
    }

    void TakeAway(Queue<Fruit> fruits, Action? then = null)
    {
        while (fruits.TryDequeue(out var fruit))
        {
            if (!fruit.IsThere)
                continue;
            ui.PlayDisappearVFX(fruit);
            Jar.Remove(fruit);
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationPlace);
            Jar.After(FruitJar.StepTime * 2, () => TakeAway(fruits, then));
            return;
        }
        then?.Invoke();
    }

    public override void OnRestart()
    {
        ui.InitAll();
        SyntheticFruitsLogic.Inst.Restart(true);
    }

    // Helpers

    /// <summary>Whether there is anything in the jar for it.</summary>
    public static bool HasTarget(ItemType skill) => Jar.Fruits.Any(fruit => fruit.IsLanded && skill switch
    {
        ItemType.FruitWipe => fruit.Level <= LastWiped,
        ItemType.FruitLevelUp => fruit.Level < Watermelon,
        _ => true,
    });

    /// <summary>The jar can have become full before the server has answered.</summary>
    void SpellPropSkill(ItemType skill)
    {
        if (CurState is not (MiniGameState.Playing or MiniGameState.WaitingRevive))
            return;
        if (skill == ItemType.FruitWipe)
            TakeAway(Jar.LetGo(static fruit => fruit is { IsLanded: true, Level: <= LastWiped }), SyntheticFruitsLogic.Inst.SaveOnTheWay);
        else
        {
            SetSkillState(skill == ItemType.FruitBomb ? FruitsSkillMarkedSuspend.WaitingMarkedBomb : FruitsSkillMarkedSuspend.WaitingMarkedUpgrade);
            SyntheticFruitsLogic.Inst.SaveOnTheWay();
        }
    }

    /// <summary>Whoever has left before he chose a fruit chooses it now.</summary>
    public void ResumeHelper() => SetSkillState(Jar.Fruits.Any(CanHave) ? SkillCurState : FruitsSkillMarkedSuspend.None);

    static bool CanHave(Fruit fruit) => SkillCurState switch
    {
        FruitsSkillMarkedSuspend.WaitingMarkedBomb => true,
        FruitsSkillMarkedSuspend.WaitingMarkedUpgrade => fruit.Level < Watermelon,
        _ => false,
    };

    void SetSkillState(FruitsSkillMarkedSuspend state)
    {
        Data.WaitingHelper = state;
        var isChoosing = state != FruitsSkillMarkedSuspend.None;
        ui.SetSkillModelState(isChoosing || isBombFlying, isChoosing);
        ui.Mark(CanHave);
    }

    void OnTarget(Vector2 place)
    {
        if (CurState != MiniGameState.Playing || Jar.Fruits.FirstOrDefault(fruit => Vector2.Distance(fruit.Place, place) <= fruit.Radius) is not { } fruit || !CanHave(fruit))
            return;
        isBombFlying = SkillCurState == FruitsSkillMarkedSuspend.WaitingMarkedBomb;
        SetSkillState(FruitsSkillMarkedSuspend.None);
        if (isBombFlying)
        {
            Jar.LetGo(other => other == fruit);
            ui.PlayBombThrow(fruit);
            Jar.After(BombFlies, () => Explode(fruit));
        }
        else if (Jar.Upgrade(fruit) is { } grown)
        {
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationPlace);
            ui.ShowGrown(grown, Data.AddScore(SynthetisScoreType.SynthetisScore, grown.Level));
        }
    }

    /// <summary>When the fruit has merged while the bomb flew, it hits the one that lies there now.</summary>
    void Explode(Fruit fruit)
    {
        isBombFlying = false;
        SetSkillState(SkillCurState);
        var hit = fruit.IsThere ? fruit : Jar.Fruits.MinBy(other => Vector2.Distance(other.Place, fruit.Place));
        if (hit == null)
            return;
        ui.PlayDisappearVFX(hit);
        Jar.Remove(hit);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationBlockClear);
    }
}
