using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Hops along a path, from cell to cell, and tells on a long way how many steps are left.</summary>
public sealed class PieceWalk : PiecePart
{
    const float HopHeight = 26;
    const int HopTones = 8;
    const float JumpTime = 0.25f;
    const float AfterJump = 0.1f;

    /// <summary>A way longer than this tells the steps that are left.</summary>
    const int LongWay = 6;

    [Bind("movingStep")] readonly Node movingStep = null!;
    [Bind("movingStep/Text")] readonly Text txtMovingStep = null!;

    IReadOnlyList<Vector2> path = [];
    int pathIndex, soundedCell, stepsLeft;
    float moveLerpTime;
    Vector2 prePos;
    bool isWalking;
    Func<bool> captures = static () => false;
    Action end = static () => { };

    /// <param name="captures">Whether somebody stands on the last cell. That may become known on the way.</param>
    public void Begin(IReadOnlyList<Vector2> path, int steps, Func<bool> captures, Action end)
    {
        (this.path, this.captures, this.end) = (path, captures, end);
        (pathIndex, soundedCell, moveLerpTime, prePos) = (0, -1, 0, Node.AnchoredPosition);
        stepsLeft = steps > LongWay ? steps : 0;
        txtMovingStep.Content = stepsLeft.ToString();
        movingStep.SetActive(stepsLeft > 0);
        isWalking = path.Count > 0;
        if (!isWalking)
            end();
    }

    public void Stop() => isWalking = false;

    public void HideSteps()
    {
        stepsLeft = 0;
        movingStep.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (isWalking)
            MoveStep(Clock.FrameTime);
    }

    void MoveStep(float time)
    {
        if (pathIndex == path.Count - 1 && captures())
        {
            isWalking = false;
            Node.SetAsLastSibling();
            movingStep.SetActive(false);
            JumpToKill(path[pathIndex]);
            return;
        }
        if (soundedCell != pathIndex)
            PlayHop();

        moveLerpTime += time;
        var part = Math.Min(1, moveLerpTime / LDConfig.MoveTime);
        Node.AnchoredPosition = Vector2.Lerp(prePos, path[pathIndex], part) + new Vector2(0, HopHeight * MathF.Sin(part * MathF.PI));
        if (part < 1)
            return;

        // What is over goes into the next cell, so that n cells take n times the time of one.
        moveLerpTime -= LDConfig.MoveTime;
        prePos = path[pathIndex];
        pathIndex++;
        Piece.Squash();
        CountStep();
        if (pathIndex < path.Count)
            return;
        isWalking = false;
        Node.AnchoredPosition = prePos;
        end();
    }

    /// <summary>Each cell sounds half a tone higher than the one before, and after eight it begins anew.</summary>
    void PlayHop()
    {
        soundedCell = pathIndex;
        var tone = pathIndex % HopTones + 1;
        MusicManager.Inst.PlayGameSound(tone == 1 ? SoundDefine.tokenMove : $"Sound/token_move_{tone}");
    }

    void CountStep()
    {
        if (stepsLeft < 1)
            return;
        stepsLeft--;
        txtMovingStep.Content = stepsLeft.ToString();
        if (stepsLeft > 1)
            return;
        movingStep.SetActive(false);
        DiceManager.Inst?.DisactiveReward(Piece.PlayerSitId);
        // Whoever is home walks his steps with his partner's pieces.
        if (Game.RoomInfo.IsTeam)
            DiceManager.Inst?.DisactiveReward((Piece.PlayerSitId + 2) % 4);
    }

    /// <summary>The last hop of a capture lands on the other piece.</summary>
    void JumpToKill(Vector2 nextPosition)
    {
        Tweens.Sequence()
            .Append(Node.MoveTo(nextPosition, JumpTime).With(Eases.InExpo))
            .Join(Node.ScaleTo(1.24f, JumpTime / 2).With(Eases.OutQuad).Repeat(2, backAndForth: true))
            .Pause(AfterJump)
            .Then(() =>
            {
                Node.Scale = Vector2.One;
                end();
            })
            .On(Node);
    }
}
