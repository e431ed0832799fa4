namespace Vorna;

/// <summary>What happens after a login, and the logout.</summary>
public sealed class HallManager : Singleton<HallManager>;
