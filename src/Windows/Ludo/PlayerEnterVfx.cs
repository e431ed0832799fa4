using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The entrance of a player at the start of a game: he is shown larger, between what his entrance brings, and then his seat takes over.</summary>
public sealed class PlayerEnterVfx : Component
{
    const string Behind = "game_board", Before = "game_effect";
    const float Pause = 0.1f, FadeTime = 0.25f, ShownTime = 3.5f;

    [Bind] readonly Skeleton backSpine = null!;
    [Bind] readonly Skeleton frontSpine = null!;
    [Bind] readonly AlphaGroup canvas = null!;
    [Bind("canvas/head")] readonly HeadInfo head = null!;
    [Bind("canvas/plate/who")] readonly PlayerName who = null!;

    Action? finished;

    /// <param name="callback">Runs once, whatever happens, and as soon as he begins to fade: his seat takes over. An entrance that has not arrived yet is kept for the next game.</param>
    public void Display(PlayerShowInfo player, Action callback)
    {
        End();
        finished = callback;
        var id = player.fPlayerInfo?.useSkinProto?.entryAnimation ?? 0;
        if (id <= 0 || !AssetBundleManager.Inst.IsAtHand(id))
        {
            AssetBundleManager.Inst.PreLoadAssetBundle(id);
            End();
            return;
        }
        Enter(player, id);
    }

    /// <summary>Shows somebody how he would arrive with an entrance that he doesn't wear.</summary>
    /// <param name="callback">Runs once, also when the entrance can't be had.</param>
    public void Preview(int id, Action callback)
    {
        End();
        finished = callback;
        if (PlayerData.Inst.m_playershowInfo is { } me)
            Enter(me, id);
        else
            End();
    }

    void Enter(IPlayerInfo player, int id)
    {
        Node.SetActive(true);
        canvas.Alpha = 0;
        head.Show(player);
        who.Show(player);
        AssetBundleManager.Inst.LoadAssetBundle<EntryEffectBundle>(id, Node, Play, _ => End());
    }

    void Play(EntryEffectBundle bundle)
    {
        backSpine.Data = frontSpine.Data = bundle.skeData;
        backSpine.Play(Behind);
        frontSpine.Play(Before);
        Tweens.Sequence().Pause(Pause).Append(Fade(0, 1)).Pause(ShownTime - 2 * FadeTime).Call(TakeOver).Append(Fade(1, 0)).Call(End).On(Node);
    }

    Tween Fade(float from, float to) => Tweens.Value(from, to, FadeTime, alpha => canvas.Alpha = alpha).With(Eases.InOutSine);

    /// <summary>Whoever leaves in the middle gives his seat back too.</summary>
    protected override void OnDisabled() => End();

    void End()
    {
        Node.KillTweens();
        Node.SetActive(false);
        TakeOver();
    }

    void TakeOver()
    {
        var ended = finished;
        finished = null;
        ended?.Invoke();
    }
}
