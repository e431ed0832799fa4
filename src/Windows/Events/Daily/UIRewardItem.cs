using Game;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A prize in a list. A tap tells what it is.</summary>
public sealed class UIRewardItem : BaseBehaviour
{
    const float TimeToRead = 3;

    [Bind] readonly Image m_image = null!;
    [Bind] readonly HeadInfo m_head = null!;
    [Bind] readonly Text m_number = null!;
    [Bind] readonly Node m_loading = null!;

    JsonRewardTypeModel? m_rewardInfo;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnButtonClick);

    public void SetBasicInfo(JsonRewardTypeModel reward)
    {
        m_rewardInfo = reward;
        var type = (LocalAssetType)reward.rewardType;
        m_number.Content = RewardKind.Of(type).AmountOf(reward.rewardMinCount, reward.rewardMinCount);
        var isFrame = type == LocalAssetType.HeadFrame;
        m_head.Node.SetActive(isFrame);
        m_image.Node.SetActive(!isFrame);
        m_loading.SetActive(false);
        if (!isFrame)
        {
            GameRewardsMgr.Inst.GetRewardSprite(m_image, m_loading, reward.rewardImgUrl, type, reward.rewardMinCount, reward.propType);
            return;
        }
        m_head.ShowMe(reward.rewardTypeValue);
    }

    void OnButtonClick()
    {
        if (m_rewardInfo is { } reward && RewardKind.Of((LocalAssetType)reward.rewardType).Say(reward.rewardMinCount, reward.propType) is { } words)
            UIRewardDes.Show(Node, words, TimeToRead);
    }

    /// <summary>What it is, and the amount; a frame that is his for ever has none.</summary>
    public static string WordsOf(JsonRewardTypeModel reward)
    {
        var (type, count) = ((LocalAssetType)reward.rewardType, reward.rewardMinCount);
        var (kind, hasAmount) = (RewardKind.Of(type), type != LocalAssetType.HeadFrame || count > 0);
        var amount = kind.AmountOf(count, count);
        return kind.Say(count, reward.propType) is not { } words ? amount : hasAmount ? $"{words}: {amount}" : words;
    }
}

/// <summary>A bubble that says what something is. It goes by itself.</summary>
public sealed class UIRewardDes : BaseBehaviour
{
    const float Small = 0.5f;

    [Bind] readonly Text text = null!;

    Node? m_follow;
    double m_time = double.MaxValue;

    /// <summary>All bubbles that are there answer.</summary>
    public static void Show(Node at, string words, float seconds) =>
        EventManager.Inst.ShowUIRewardDes.Invoke(at.LocalToWorld(new(at.Rect.Centre.X, at.Rect.Max.Y)), words, UIRewardDesPositionType.WorldPosition, seconds, null);

    protected override void OnEnabled()
    {
        Node.Scale = default;
        Hear(EventManager.Inst.ShowUIRewardDes, OnMessageReceive);
    }

    protected override void OnDisabled() => m_follow = null;

    void OnMessageReceive(System.Numerics.Vector2 position, string str, UIRewardDesPositionType positionType, float destoryTime, Node? follow)
    {
        text.Content = str;
        Node.SetAsLastSibling();
        if (positionType == UIRewardDesPositionType.WorldPosition)
            Node.Position = position;
        else
            Node.AnchoredPosition = position;
        m_follow = follow;
        m_time = Clock.RealTime + destoryTime;
        Node.Scale = System.Numerics.Vector2.One;
        LayoutRebuilder.Now(Node);
        KeepInside();
        Node.Scale = new(Small);
        Node.ScaleTo(1, WindowMotion.EnterTime).With(Eases.OutBack);
    }

    public void Hide()
    {
        m_time = double.MaxValue;
        Node.ScaleTo(0, WindowMotion.LeaveTime).With(Eases.InQuad);
    }

    /// <summary>No word lies beyond the window's edge.</summary>
    void KeepInside()
    {
        const float edge = 24;
        var corners = Node.WorldCorners();
        var (left, right) = (corners.Min(static corner => corner.X), corners.Max(static corner => corner.X));
        var room = UIManager.UIRoot.WorldCorners();
        var shift = Math.Max(0, room.Min(static corner => corner.X) + edge - left) - Math.Max(0, right - room.Max(static corner => corner.X) + edge);
        Node.Position += new System.Numerics.Vector2(shift, 0);
    }

    protected override void OnUpdate()
    {
        if (Node.Scale == default)
            return;
        if (m_follow.Alive() is { } target)
            Node.Position = target.Position;
        if (Clock.RealTime > m_time)
            Hide();
    }
}
