using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A message to those who run the game, or their answer: words, a picture, and a page to open.</summary>
public sealed class FeedBackMsgItem : Component
{
    const float WidestText = 656, Side = 32, Above = 26, Gap = 20, BesideHead = 102, DayRoom = 86;

    [Bind] readonly HeadInfo? head = null;
    [Bind] readonly Node m_ItemBg = null!;
    [Bind] readonly EmojiText.EmojiText m_MsgText = null!;
    [Bind] readonly Button m_bgBtn = null!;
    [Bind] readonly RawImage m_MsgPic = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Button link = null!;
    [Bind("link/text")] readonly Text linkText = null!;
    [Bind] readonly Text m_timeText = null!;
    [Bind] readonly Node day = null!;
    [Bind("day/text")] readonly Text dayText = null!;

    /// <summary>The bubble stands at the right.</summary>
    [Bind] readonly bool isOwn;

    FeedbackMsgModelV2 message = new();
    string m_imageURL = "";

    protected override void OnCreated()
    {
        m_bgBtn.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIZoomPic, m_imageURL));
        link.onClick.Add(() => OSUtils.OpenURL(message.replyUrl));
        EventTriggerListener.Get(m_ItemBg).onLongClick = _ => Copy();
    }

    void Copy()
    {
        Clipboard.Text = message.content;
        UIManager.Inst.MakeSpecifyToast("copied");
    }

    /// <param name="before">The message above, if there is one. A new day begins with its name.</param>
    public void SetItemData(FeedbackMsgModelV2 itemData, FeedbackMsgModelV2? before)
    {
        message = itemData;
        var time = TimeHelper.ToLocalDateTime(itemData.feedbackTimeSpan, true);
        m_timeText.Content = time.ToString("HH:mm", CultureInfo.InvariantCulture);
        var isNewDay = before == null || TimeHelper.ToLocalDateTime(before.feedbackTimeSpan, true).Date != time.Date;
        day.SetActive(isNewDay);
        dayText.Content = TimeHelper.NameOf(time.Date);
        if (isOwn && PlayerData.Inst.IsLogined)
            head?.ShowMe();

        var size = UpdateSizeData();
        m_ItemBg.SizeDelta = size;
        m_timeText.Node.AnchoredPosition = new Vector2((BesideHead + size.X + 18) * (isOwn ? -1 : 1), m_timeText.Node.AnchoredPosition.Y);
        GetComponent<ListItem>()!.Length = size.Y + (isNewDay ? DayRoom : 0);
    }

    /// <summary>Puts words, picture and link below each other.</summary>
    Vector2 UpdateSizeData()
    {
        var (width, below) = (0f, Above);
        m_MsgText.Node.SetActive(message.content.Length > 0);
        if (message.content.Length > 0)
        {
            m_MsgText.Node.SizeDelta = new Vector2(Math.Min(WidestText, m_MsgText.GetTextWidth(message.content) + 1), 0);
            m_MsgText.Content = message.content;
            m_MsgText.Node.SizeDelta = m_MsgText.Node.SizeDelta with { Y = m_MsgText.PreferredHeight };
            Put(m_MsgText.Node);
        }
        m_imageURL = isOwn ? message.imgUrl : message.replyImgUrl;
        m_bgBtn.Node.SetActive(m_imageURL.Length > 0);
        if (m_imageURL.Length > 0)
        {
            Put(m_bgBtn.Node);
            ShowPicture();
        }
        link.Node.SetActive(message.replyUrl.Length > 0);
        if (message.replyUrl.Length > 0)
        {
            linkText.Content = message.replyUrl;
            Put(link.Node);
        }
        return new Vector2(width + 2 * Side, below - Gap + Above);

        void Put(Node part)
        {
            part.AnchoredPosition = new Vector2(Side, -below);
            width = Math.Max(width, part.SizeDelta.X);
            below += part.SizeDelta.Y + Gap;
        }
    }

    void ShowPicture()
    {
        loading.SetActive(true);
        m_bgBtn.Interactable = false;
        m_MsgPic.LoadUrl(m_imageURL, onFinish: hasCome =>
        {
            loading.SetActive(!hasCome);
            m_bgBtn.Interactable = hasCome;
            if (hasCome)
                m_MsgPic.Node.Size = m_MsgPic.FitInto(m_bgBtn.Node.Size);
        }, type: ResEnum.Feedback);
    }
}
