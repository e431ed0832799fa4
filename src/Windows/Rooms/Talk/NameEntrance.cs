using System.Globalization;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The names of some come into the chat in a way of their own, once with each line. The words appear behind it.</summary>
public sealed class NameEntrance : Component
{
    const string Figure = "Blueprints/Figures/NameEntrance{0}", Animation = "animation";
    const float WordsCome = 0.3f, WordsAreThere = 0.65f;

    [Bind] readonly AlphaGroup line = null!;

    double began;
    float length;

    /// <param name="effect">0 for none.</param>
    internal void Show(int effect, RoomMessage message)
    {
        var figure = string.Format(CultureInfo.InvariantCulture, Figure, effect);
        if (effect <= 0 || Templates.Load(figure) == null)
        {
            End();
            return;
        }
        if (!message.bIsShowNickLoadEff)
            (message.bIsShowNickLoadEff, message.NickLoadTime) = (true, Clock.Time);
        var skeleton = GetComponent<Skeleton>()!;
        began = message.NickLoadTime;
        var passed = (float)(Clock.Time - began);
        Node.SetActive(true);
        skeleton.Data = figure;
        length = skeleton.Duration(Animation);
        if (passed >= length)
        {
            End();
            return;
        }
        skeleton.Play(Animation, from: passed);
        ShowWords(passed);
    }

    protected override void OnUpdate()
    {
        var passed = (float)(Clock.Time - began);
        ShowWords(passed);
        if (passed >= length)
            End();
    }

    void ShowWords(float passed) => line.Alpha = Math.Clamp((passed - WordsCome) / (WordsAreThere - WordsCome), 0, 1);

    void End()
    {
        line.Alpha = 1;
        Node.SetActive(false);
    }
}
