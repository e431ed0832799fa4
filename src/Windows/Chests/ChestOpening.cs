using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A chest is opened: it falls, springs open, and what was in it flies up.</summary>
public sealed class ChestOpening : BaseBehaviour
{
    const float CardsFrom = 1.45f, Apart = 0.1f, Longest = 4;

    [Bind] readonly Text title = null!;
    [Bind] readonly SimpleVideoPlayer film = null!;
    [Bind] readonly Node stage = null!;
    [Bind("stage/chest")] readonly Image chest = null!;
    [Bind] readonly Node rewardParentNode = null!;
    [Bind] readonly Node txtDoubleTips = null!;
    [Bind("collect")] readonly Button _btnReturn = null!;

    public Action? OnCollected { get; set; }

    /// <summary>What it covers needn't be drawn.</summary>
    Node? page;

    protected override void OnCreated()
    {
        page = Node.Parent?.Find("page");
        Bind(_btnReturn, OnReturnButtonClick);
        film.VideoEvent = (kind, _) =>
        {
            if (kind != VideoEventType.Started)
                ShowStage();
        };
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnDoubleSkinChest, HideTip);

    void HideTip(int more, int rewardId) => WindowMotion.Show(txtDoubleTips, false);

    public void Hide()
    {
        if (!Node.ActiveSelf)
            return;
        if (Node is { ActiveInHierarchy: true, Parent: { } window })
            WindowMotion.Dissolve(window);
        film.Clear();
        page?.SetActive(true);
        Node.SetActive(false);
    }

    public void Play(SkinChestModel opened, List<TreasureInfoModel> rewards)
    {
        WindowMotion.Dissolve(Node.Parent!);
        Node.SetActive(true);
        page?.SetActive(false);
        title.Key = opened.NameKey;
        chest.Sprite = Pictures.Load(opened.OpenPicture);
        stage.SetActive(false);
        _btnReturn.Node.SetActive(false);
        txtDoubleTips.SetActive(false);
        rewardParentNode.ShowRows(rewards, static (card, reward) => card.GetComponent<GetItemsChest>()!.SetBasicInfos(reward));
        film.OnOpenVideoFile(opened.Film);
        After(CardsFrom, ShowCards);
        After(Longest, ShowStage);
    }

    void ShowCards()
    {
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.bonus);
        foreach (var (place, card) in rewardParentNode.Children.Index())
            card.GetComponent<GetItemsChest>()!.Play(place * Apart);
    }

    /// <summary>Where the film ends, the window goes on with the same picture.</summary>
    void ShowStage()
    {
        CancelScheduled(nameof(ShowStage));
        stage.SetActive(true);
        WindowMotion.Show(_btnReturn.Node, true);
        WindowMotion.Show(txtDoubleTips, rewardParentNode.GetComponentsInChildren<GetItemsChest>().Any(static card => card.CanDouble));
    }

    void OnReturnButtonClick()
    {
        Hide();
        OnCollected?.Invoke();
    }
}
