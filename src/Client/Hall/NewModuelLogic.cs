namespace Vorna;

public sealed class NewModuelLogic : SingletonLogic<NewModuelLogic, NewModuelData>;

public sealed class NewModuelData
{
    public bool BottomTravelEntryToggleOn;
}
