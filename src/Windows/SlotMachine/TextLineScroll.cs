using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>Tells the luck of the others, one line after another. A line stays long enough to be read.</summary>
public sealed class TextLineScroll : BaseBehaviour
{
    const float Slide = 0.4f, Rest = 2.6f, LongestLine = 800;

    [Bind] readonly Text line = null!;
    [Bind] readonly Text next = null!;

    int _loadIndex = -1;
    bool isMoving;

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    protected override void OnEnabled()
    {
        Hear<EnterSlotGameRes?>(Pck.RECREATIONSlotEnter, _ => Init());
        Hear<NotifySlotGameRewardMessage?>(Pck.RECREATIONSlotNotifyRewardMsg, _ =>
        {
            if (!isMoving)
                Init();
        });
        Init();
    }

    protected override void OnDisabled() => isMoving = false;

    void Init()
    {
        CancelScheduled();
        Node.KillTweens();
        _loadIndex = -1;
        line.Content = Load(isInit: true);
        (line.Node.AnchoredPosition, next.Content) = (default, "");
        Node.Size = Node.Size with { X = WidthOf(line) };
        // Without news there is no sign of them.
        Node.Parent![0].SetActive(line.Content.Length > 0);
        isMoving = Data.Messages.Count > 1;
        if (isMoving)
            After(Rest, Move);
    }

    string Load(bool isInit)
    {
        if (Data.GetNextIndexItem(_loadIndex, isInit) is not { } message)
            return "";
        _loadIndex = message.LoadIndex;
        return message.ShowStr ?? "";
    }

    /// <summary>As wide as what is told, so that it stands in the middle with its sign.</summary>
    static float WidthOf(Text text) => Math.Min(LongestLine, text.PreferredSize.X);

    void Move()
    {
        next.Content = Load(isInit: false);
        var (height, from, to) = (Node.Size.Y, Node.Size.X, WidthOf(next));
        Node.LerpValue(0, height, Slide, y =>
        {
            line.Node.AnchoredPosition = new(0, y);
            next.Node.AnchoredPosition = new(0, y - height);
            Node.Size = new(from + (to - from) * y / height, height);
        }).With(Eases.InOutQuad).Then(() =>
        {
            line.Content = next.Content;
            (line.Node.AnchoredPosition, next.Content) = (default, "");
            After(Rest, Move);
        });
    }
}
