namespace Vorna;

public sealed class PiggyBankLogic : SingletonTemplate<PiggyBankLogic>;
