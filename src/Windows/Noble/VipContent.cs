using System.Globalization;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>Three VIP levels behind three tabs, each with a way to the questions. Where only one level is sold, it stands alone.</summary>
public sealed class UIVIP : Component
{
    [Bind] readonly Toggle vip1 = null!;
    [Bind] readonly Toggle vip2 = null!;
    [Bind] readonly Toggle vip3 = null!;
    [Bind] readonly Button faqButton1 = null!;
    [Bind] readonly Button faqButton2 = null!;
    [Bind] readonly Button faqButton3 = null!;
    [Bind] readonly Node VIP1Content = null!;
    [Bind] readonly Node VIP2Content = null!;
    [Bind] readonly Node VIP3Content = null!;

    /// <summary>What is hidden where only VIP 2 is sold.</summary>
    [Bind] readonly List<Node> disableObjs = [];

    protected override void OnCreated()
    {
        foreach (var faq in (Button[])[faqButton1, faqButton2, faqButton3])
            faq.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.VIPFaq)));
        if (GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI)
        {
            disableObjs.ForEach(static node => node.SetActive(false));
            VIP2Content.SetActive(true);
            return;
        }
        foreach (var (tab, content) in new[] { (vip1, VIP1Content), (vip2, VIP2Content), (vip3, VIP3Content) })
        {
            content.SetActive(tab.IsOn);
            tab.onChanged.Add(content.SetActive);
        }
    }
}

/// <summary>A right of a VIP level in some lines; its node's name says which texts. A tap tells more.</summary>
public sealed class UIVIPLocalization : Component
{
    const int LineWithNumber = 2;

    [Bind] readonly VipType vipType = VipType.Vip1;
    [Bind] readonly VipPrivilegeType m_primitiveType;
    [Bind] readonly bool useServerFriendsInfo;
    [Bind] readonly int friendMax = 300;
    [Bind] readonly bool isBlackList;
    [Bind] readonly int blackListMax = 80;
    [Bind] readonly bool isLevelUp;
    [Bind] readonly float levelUpPer = 4;
    [Bind] readonly bool isVIPRoom;
    [Bind] readonly ChatRoom.VIPNewSort? vipNewSort = null;

    protected override void OnCreated()
    {
        foreach (var line in Node.Children)
            line.GetOrAddComponent<Button>().onClick.Add(OnTap);
    }

    protected override void OnEnabled()
    {
        foreach (var (place, line) in Node.Children.Index())
            if (line.GetComponentInChildren<Text>(true) is { } text)
                text.Content = TextOf(place + 1);
    }

    string TextOf(int line)
    {
        object? number = line != LineWithNumber ? null : useServerFriendsInfo ? friendMax : isBlackList ? blackListMax : isLevelUp ? levelUpPer : null;
        var isForRoom = isVIPRoom && number == null && line == LineWithNumber && (vipType is VipType.Vip2 or VipType.Vip3);
        var place = isForRoom ? (int)vipType : line;
        var text = LocalizationManager.GetLocalizationData($"vip_content_{Node.Name}{place}");
        return number == null ? text : TextFormat.Fill(text, Convert.ToString(number, CultureInfo.InvariantCulture)!);
    }

    void OnTap()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivilege, ((int)m_primitiveType, (int)vipType));
        vipNewSort?.Look(Node.Name);
    }
}

/// <summary>Shows the sign of something new on the VIP card, until it has been looked at.</summary>
public sealed class UIItemNewState : Component
{
    [Bind] readonly Node newPoint = null!;
    [Bind] VipPrivilegeType showType;

    static string SeenKey => PPDefine.SHOW_VIP_CARD_BUBBLE + PlayerData.Inst.IDStr;

    public void ShowPoint(VipPrivilegeType type)
    {
        showType = type;
        if (type == VipPrivilegeType.ProfileCard && !PlayerPrefs.HasKey(SeenKey))
            newPoint.SetActive(true);
    }

    public void ClosePoint()
    {
        if (showType == VipPrivilegeType.ProfileCard)
            PlayerPrefs.SetInt(SeenKey, 1);
        newPoint.SetActive(false);
    }
}
