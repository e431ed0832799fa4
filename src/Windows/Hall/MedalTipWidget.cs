using Vorna.Engine;

namespace Vorna;

/// <summary>Tells of new medals: each slides in from the edge, stays for a moment, and makes room for the next.</summary>
public sealed class MedalTipWidget : Component
{
    const float Pause = 0.5f, SlideTime = 0.35f, ShownTime = 2, LookAgain = 1;

    [Bind] readonly Text txtName = null!;
    [Bind] readonly Image icon = null!;

    Tween? passing;

    static List<int> Queue => MedalLogic.Inst.LogicData.MedalRedDotQueue;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() =>
    {
        RevertPosition();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalMyselfWithRank, new UIMedalParam(PlayerData.Inst.id, false));
    });

    protected override void OnEnabled() => RevertPosition();

    protected override void OnDisabled() => StopSequence();

    /// <summary>One that comes while another one is seen waits for its turn.</summary>
    public void PlayAnimation(bool forward)
    {
        if (forward && passing is { IsOver: false })
            return;
        StopSequence();
        if (forward)
            After(Pause, ShowNext);
    }

    /// <summary>Under a box it would come and go unseen.</summary>
    void ShowNext()
    {
        if (UIManager.Inst.HasOpenedPopup)
        {
            After(LookAgain, ShowNext);
            return;
        }
        if (Queue.Select(MedalLogic.Inst.GetSelfMedalValue).OfType<GameHall.MedalCurrentValue>().FirstOrDefault() is not { } medal)
            return;
        SetInfo(medal);
        Surprise.Note(Node);
        var sequence = Tweens.Sequence();
        passing = sequence.On(Node);
        sequence.Append(Tweens.Value(Hidden, 0, SlideTime, Place).With(Eases.OutExpo)).Pause(ShownTime)
            .Append(Tweens.Value(0, Hidden, SlideTime, Place).With(Eases.InQuad)).Call(() => After(Pause, ShowNext));
    }

    void StopSequence()
    {
        CancelScheduled(nameof(ShowNext));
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
        icon.Node.SetActive(false);
        PictureDownloader.Inst.GetRes(medal.samllUrl, ResEnum.Medal, icon, entry => Show(entry.sprite), () => Show(Pictures.Load("Textures/Look/medal-gold")));
    }

    void Show(Sprite? picture)
    {
        icon.Sprite = picture;
        icon.Node.SetActive(true);
    }
}
