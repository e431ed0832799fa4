namespace Vorna;

public sealed class IapLogic : SingletonTemplate<IapLogic>;
