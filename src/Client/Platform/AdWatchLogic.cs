namespace Vorna;

/// <summary>Films that are watched for a reward.</summary>
public sealed class AdWatchLogic : SingletonTemplate<AdWatchLogic>
{
    /// <summary>Asks whether coins are offered for a film, and offers them.</summary>
    public void CoinAd()
    {
    }
}
