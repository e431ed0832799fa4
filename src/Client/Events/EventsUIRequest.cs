namespace Vorna;

public sealed class EventsUIRequest : SingletonTemplate<EventsUIRequest>
{
    public void GetLevelRewardModelsNew()
    {
    }
}
