namespace Vorna;

public sealed class MailLogic : SingletonTemplate<MailLogic>
{
    public void RequestMailList(bool forceUpdate)
    {
    }
}
