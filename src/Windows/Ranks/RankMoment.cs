using Vorna.Engine;

namespace Vorna;

/// <summary>The great moment of whoever is first: <c>RankMoment.Play("Crown", panel, next)</c>. A tap goes on at once.</summary>
public sealed class RankMoment : Component
{
    const float Turn = 0.3f, Longest = 4;

    /// <summary>The ribbon on which the words stand is gone as quickly.</summary>
    const float Leave = 0.16f;

    /// <summary>When the head and the words appear, and when they go.</summary>
    [Bind] readonly float headFrom, titleFrom, until;
    [Bind] readonly string effect = "";
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Button skip = null!;

    Action? then;

    public static void Play(string moment, Node window, Action? then = null) =>
        Templates.Create($"Blueprints/UI/Plaza/Rank/{moment}", window)!.GetComponent<RankMoment>()!.Play(then);

    /// <summary>The moment of anybody, from a template of any feature; it ends by itself, or with a tap.</summary>
    public static Node PlayFor(string template, Node window, Action<HeadInfo> showHead, string name, Action then)
    {
        var moment = Templates.Create(template, window)!.GetComponent<RankMoment>()!;
        moment.Play(then);
        showHead(moment.head);
        moment.title.Content = Text.Literal(name);
        return moment.Node;
    }

    void Play(Action? next)
    {
        then = next;
        skip.onClick.Add(End);
        film.VideoEvent = (kind, _) =>
        {
            if (kind == VideoEventType.Started)
                ShowWithFilm();
            else
                End();
        };
        head.Node.Scale = title.Node.Scale = default;
        film.OnOpenVideoFile(effect);
        head.ShowMe();
        if (title.Key == "")
            title.Content = Text.Literal(PlayerData.Inst.name ?? "");
        After(Longest, End);
    }

    /// <summary>They come and go by its time.</summary>
    void ShowWithFilm()
    {
        foreach (var (part, from) in (ReadOnlySpan<(Node, float)>)[(head.Node, headFrom), (title.Node, titleFrom)])
        {
            After(from, () => part.ScaleTo(1, Turn).With(Eases.OutBack));
            After(until, () => part.ScaleTo(0, Leave).With(Eases.InQuad));
        }
    }

    void End()
    {
        if (Node.IsDestroyed)
            return;
        // A tap that was to end it, and comes too late, means nothing of what lies below.
        Surprise.Note(Node.Parent!);
        Node.Destroy();
        then?.Invoke();
    }
}
