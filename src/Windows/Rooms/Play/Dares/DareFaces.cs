using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Faces in a ring that passes by; the one in the middle is the largest. It turns slowly by itself, and stops at whoever was drawn.</summary>
public sealed class DareFaces : Component
{
    const int Places = 7, Laps = 4;
    const float Step = 235, RunTime = 4.6f;

    /// <summary>How long each face stands in the middle, and how long the way to the next takes.</summary>
    const float Rest = 1.1f, Way = 0.6f;

    /// <summary>How large and how clear a face is in the middle, beside it, and further away.</summary>
    static readonly (float Scale, float Alpha)[] looks = [(1, 1), (0.75f, 0.85f), (0.6f, 0.5f), (0.5f, 0)];

    [Bind] readonly Node face = null!;

    readonly Node[] faces = new Node[Places];
    readonly TruthDareGameUser?[] shown = new TruthDareGameUser?[Places];
    List<TruthDareGameUser> users = [];
    float offset, idle;
    bool isRunning;

    protected override void OnCreated()
    {
        faces[0] = face;
        for (var place = 1; place < Places; place++)
            faces[place] = face.Copy(Node);
    }

    /// <summary>Whoever stands in the middle stays there while others come and go.</summary>
    public void Show(List<TruthDareGameUser> people)
    {
        var middle = (int)MathF.Round(offset);
        var place = users.Count == 0 ? -1 : people.FindIndex(user => user.userId == users[Modulo(middle, users.Count)].userId);
        if (isRunning || place < 0)
            (offset, idle) = (middle, 0);
        if (place >= 0)
            offset += place - middle;
        (users, isRunning) = (people, false);
        Node.KillTweens();
        Array.Clear(shown);
        Place();
    }

    /// <summary>Runs to him, and tells when he stands in the middle.</summary>
    public void RunTo(long user, Action then)
    {
        var index = users.FindIndex(other => other.userId == user);
        if (index < 0)
            return;
        isRunning = true;
        var begin = offset % users.Count;
        var laps = Math.Max(Laps, 24 / users.Count);
        Tweens.Value(begin, laps * users.Count + index, RunTime, value =>
        {
            offset = value;
            Place();
        }).With(Eases.OutCubic).On(Node).Then(then);
    }

    protected override void OnUpdate()
    {
        if (isRunning || users.Count < 2 || idle < Rest && Pointer.IsAtRest)
            return;
        idle += Clock.FrameTime;
        if (idle < Rest)
            return;
        var part = Math.Min(1, (idle - Rest) / Way);
        offset = MathF.Floor(offset) + part * part * (3 - 2 * part);
        if (part >= 1)
            idle = 0;
        Place();
    }

    /// <summary>Each node keeps its face while that passes by.</summary>
    void Place()
    {
        var middle = (int)MathF.Round(offset);
        for (var index = middle - Places / 2; index <= middle + Places / 2; index++)
        {
            var place = Modulo(index, Places);
            var (node, distance) = (faces[place], index - offset);
            node.SetActive(users.Count > 0);
            if (users.Count == 0)
                continue;
            Show(place, users[Modulo(index, users.Count)]);
            var (scale, alpha) = LookAt(MathF.Abs(distance));
            node.AnchoredPosition = new(distance * Step, 0);
            node.Scale = new(scale);
            node.GetOrAddComponent<AlphaGroup>().Alpha = alpha;
        }
    }

    static (float Scale, float Alpha) LookAt(float distance)
    {
        var near = Math.Min((int)distance, looks.Length - 2);
        var part = Math.Min(1, distance - near);
        var (from, to) = (looks[near], looks[near + 1]);
        return (from.Scale + (to.Scale - from.Scale) * part, from.Alpha + (to.Alpha - from.Alpha) * part);
    }

    void Show(int place, TruthDareGameUser user)
    {
        if (shown[place] == user)
            return;
        shown[place] = user;
        faces[place].GetComponentInChildren<HeadInfo>(true)!.Show((int)user.userId, user.headPhoto, user.headStyle);
        faces[place].Find("name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(user.Name ?? "", 12, maxWidth: 220);
    }

    static int Modulo(int value, int count) => (value % count + count) % count;
}
