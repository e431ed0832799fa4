namespace Vorna;

public sealed class PiggyBankLogic : SingletonTemplate<PiggyBankLogic>
{
    public void RequestPiggyBank(Action? success)
    {
    }
}
