using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>One die, the house's own or of a skin: it lies still, rolls, and lands on a face.</summary>
public sealed class SpineCtrl : Component
{
    const int Faces = 6;

    Image face = null!;
    TumblingDie cube = null!;
    int shown = 5;
    bool isUsed;
    bool isGold;
    DiceBundle? skin;

    public bool IsRotate { get; private set; }

    protected override void OnCreated()
    {
        face = Node.GetOrAddComponent<Image>();
        var inTheAir = new Node("cube", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        inTheAir.SetActive(false);
        cube = inTheAir.AddComponent<TumblingDie>();
        cube.Touchable = false;
        Show();
    }

    /// <summary>It keeps the number that it shows.</summary>
    public void LoadAsset(DiceBundle? data)
    {
        skin = cube.Skin = data;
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
        isGold = cube.IsGold = gold;
        Show();
    }

    /// <param name="needSound">Of the two dice only the first one sounds.</param>
    public void ShowDiceRotate(int index, bool needSound)
    {
        if (index == 0 && needSound)
            PlaySound(static sounds => sounds.m_start, SoundDefine.DiceRoll);
        StopRocking();
        Node.Scale = Vector2.One;
        isUsed = false;
        cube.Toss(shown);
        SetRolling(true);
    }

    /// <summary>The roll ends after the seconds, with this face on top.</summary>
    public void ComeToRest(int num, float seconds) => cube.ComeToRest(Math.Clamp(num, 1, Faces), seconds);

    public void ShowDice(int num, bool playVfx)
    {
        if (num < 0)
        {
            Debuger.LogError($"play dice error:{num}");
            return;
        }
        var wasRolling = IsRotate;
        SetRolling(false);
        StopRocking();
        shown = Math.Clamp(num, 1, Faces);
        Show();
        if (playVfx)
            PlaySound(static sounds => sounds.m_stop, SoundDefine.StopDiceRoll);
        if (!wasRolling)
            return;
        Tweens.Sequence().Append(Node.ScaleTo(new Vector2(1.1f, 0.86f), 0.06f)).Append(Node.ScaleTo(1, 0.24f).With(Eases.OutBack)).On(Node);
    }

    public void ShowIdleDice()
    {
        SetRolling(false);
        StopRocking();
        Node.ScaleTo(1, 0.3f);
        Show();
    }

    /// <summary>It rocks until it is thrown, so that nobody takes the last numbers for new ones.</summary>
    /// <param name="to">The angle to which it leans first.</param>
    public void Rock(float to)
    {
        Tweens.Value(0, MathF.Tau, 0.9f, way => Node.Angle = to * MathF.Sin(way)).With(Eases.Linear).Repeat().On(Node);
    }

    void StopRocking()
    {
        Node.KillTweens();
        Node.Angle = 0;
    }

    public void StopRotate() => SetRolling(false);

    void SetRolling(bool rolls)
    {
        IsRotate = rolls;
        face.Enabled = !rolls;
        cube.Node.SetActive(rolls);
    }

    /// <summary>Some skins sound in their own way.</summary>
    void PlaySound(Func<DiceConfig, string> name, string usual)
    {
        var themes = ThemeManager.Inst;
        if (skin != null && themes.GetDiceConfig(skin.id.ToInt()) is { } sounds && name(sounds) is { Length: > 0 } own)
            MusicManager.Inst.PlayGameSoundByPath(themes.CombineDiceSoundUrl(own), usual);
        else
            MusicManager.Inst.PlayGameSound(usual);
    }

    void Show()
    {
        face.Sprite = skin == null ? Pictures.Load($"Textures/Look/dice-{shown}{(isUsed ? "-used" : isGold ? "-gold" : "")}")
            : isUsed ? skin.UsedFace(shown) : skin.Face(shown);
    }
}
