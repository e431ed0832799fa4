using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>One die: it lies still, rolls, and lands on a face.</summary>
public sealed class SpineCtrl : Component
{
    const int Faces = 6;
    const float FaceTime = 0.07f;
    const float TurnSpeed = 620;

    Image face = null!;
    int shown = 5;
    float sinceFace;
    bool isUsed;
    bool isGold;

    public bool IsRotate { get; private set; }

    protected override void OnCreated()
    {
        face = Node.GetOrAddComponent<Image>();
        Show();
    }

    /// <summary>A die whose number has been walked is grey.</summary>
    public void SetUsed(bool used)
    {
        isUsed = used;
        Show();
    }

    public void SetGold(bool gold)
    {
        isGold = gold;
        Show();
    }

    /// <param name="needSound">Of the two dice only the first one sounds.</param>
    public void ShowDiceRotate(int index, bool needSound)
    {
        if (index == 0 && needSound)
            MusicManager.Inst.PlayGameSound("Sound/dice_roll");
        Node.KillTweens();
        isUsed = false;
        IsRotate = true;
    }

    public void ShowDice(int num, bool playVfx)
    {
        if (num < 0)
        {
            Debuger.LogError($"play dice error:{num}");
            return;
        }
        var wasRolling = IsRotate;
        IsRotate = false;
        shown = Math.Clamp(num, 1, Faces);
        Node.Angle = 0;
        Show();
        if (playVfx)
            MusicManager.Inst.PlayGameSound("Sound/dice_stopRoll");
        if (!wasRolling)
            return;
        Node.Scale = new Vector2(1.16f, 0.84f);
        Node.ScaleTo(1, 0.28f).With(Eases.OutBack);
    }

    public void ShowIdleDice()
    {
        IsRotate = false;
        Node.Angle = 0;
        Node.ScaleTo(1, 0.3f);
        Show();
    }

    public void StopRotate() => IsRotate = false;

    protected override void OnUpdate()
    {
        if (!IsRotate)
            return;
        Node.Angle += TurnSpeed * Clock.FrameTime;
        sinceFace += Clock.FrameTime;
        if (sinceFace < FaceTime)
            return;
        sinceFace = 0;
        shown = shown % Faces + 1;
        Show();
    }

    void Show() => face.Sprite = Pictures.Load($"Textures/Look/dice-{shown}{(isUsed ? "-used" : isGold ? "-gold" : "")}");
}
