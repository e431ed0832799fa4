using Vorna.Engine;

namespace Vorna;

/// <summary>Tells of new medals: each slides in from the edge, stays for a moment, and makes room for the next.</summary>
public sealed class MedalTipWidget : Component
{
    const float Pause = 0.5f, SlideTime = 0.35f, ShownTime = 2;

    [Bind] readonly Text txtName = null!;
    [Bind] readonly Image icon = null!;

    static List<int> Queue => MedalLogic.Inst.LogicData.MedalRedDotQueue;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        RevertPosition();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalMyselfWithRank, new UIMedalParam(PlayerData.Inst.id, false));
    });

    protected override void OnEnabled() => RevertPosition();

    protected override void OnDisabled() => StopSequence();

    public void PlayAnimation(bool forward)
    {
        StopSequence();
        if (!forward)
            return;
        var sequence = Tweens.Sequence();
        sequence.On(Node);
        foreach (var medal in Queue.Select(MedalLogic.Inst.GetSelfMedalValue).OfType<GameHall.MedalCurrentValue>().ToArray())
        {
            sequence.Call(() => SetInfo(medal)).Pause(Pause)
                .Append(Tweens.Value(Hidden, 0, SlideTime, Place).With(Eases.OutExpo)).Pause(ShownTime)
                .Call(RevertPosition);
        }
    }

    void StopSequence()
    {
        Node.KillTweens();
        RevertPosition();
    }

    float Hidden => -Node.Size.X - 40;

    void RevertPosition() => Place(Hidden);

    void Place(float x) => Node.AnchoredPosition = Node.AnchoredPosition with { X = x };

    void SetInfo(GameHall.MedalCurrentValue medal)
    {
        Queue.Remove(medal.medalConfigId);
        txtName.Content = medal.MedalText?.Name ?? "";
        icon.Sprite = Pictures.Load("Textures/Look/medal-gold");
        if (medal.samllUrl is { Length: > 0 } url)
            PictureDownloader.Inst.GetRes(url, ResEnum.Medal, icon.Node, picture => icon.Sprite = picture.sprite);
    }
}
