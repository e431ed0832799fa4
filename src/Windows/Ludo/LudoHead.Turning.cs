using System.Numerics;
using Vorna.Engine;

namespace Vorna;

// In a chat room the head of the player on turn turns over now and then, and invites to give him something.
public sealed partial class LudoHead
{
    const string HeadTurned = EventEnum.CRPelmarHeadRotate;
    const int RotateInterval = 4;
    const float HalfTurn = 0.5f;
    const float ShownTime = 2;
    const float PauseTime = 1.5f;

    [Bind] Node crGiftFlag = null!;

    int LastRotateSitId = -1;
    int RotateTimes;
    Sequence? rotation;
    float turned;

    void OnHeadRotate(int seat) => LastRotateSitId = seat;

    /// <summary>On the player's first, fifth, ninth turn; the own seat begins.</summary>
    void RotateHead()
    {
        if (!inChatRoom || (LastRotateSitId == -1 && sitId != LDConfig.MyselfSitId) || RotateTimes++ % RotateInterval != 0)
            return;
        EventManager.Invoke(HeadTurned, sitId);
        TurnRound();
    }

    void TurnRound()
    {
        rotation?.Kill();
        rotation = Tweens.Sequence()
            .Pause(HalfTurn)
            .Append(Tweens.Value(0, 180, HalfTurn, Turn))
            .Pause(ShownTime)
            .Append(Tweens.Value(180, 0, HalfTurn, Turn))
            .Pause(PauseTime);
        rotation.On(Node).Then(TurnRound);
    }

    void StopRotate()
    {
        rotation?.Kill();
        if (turned > 0)
            Tweens.Value(turned, 0, turned / 180 * HalfTurn, Turn).On(Node);
    }

    /// <summary>Behind the head, from a quarter of the turn on, is the sign for gifts.</summary>
    void Turn(float degrees)
    {
        turned = degrees;
        m_btnHead.Node.Scale = new Vector2(Math.Max(0.02f, MathF.Abs(MathF.Cos(degrees * MathF.PI / 180))), 1);
        crGiftFlag.SetActive(degrees >= 90);
    }

    void ForgetTurns()
    {
        (LastRotateSitId, RotateTimes) = (-1, 0);
        StopRotate();
    }

    void OnOutGame()
    {
        ForgetTurns();
        CancelScheduled(nameof(Tick));
    }

    void OnQuitLdRoom(bool isChatRoom)
    {
        if (!isChatRoom || !UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            OnOutGame();
    }

    void LudoBack()
    {
        CancelCount();
        ForgetTurns();
    }
}
