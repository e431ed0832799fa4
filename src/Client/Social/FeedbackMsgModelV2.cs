namespace Vorna;

/// <summary>A message to those who run the game, or their answer.</summary>
public sealed class FeedbackMsgModelV2
{
    public int msgId, accountId, feedbackTimeSpan, mMsgType;
    public bool isRead, isOther;
    public string content = "", imgUrl = "", replyImgUrl = "", replyUrl = "";
}
