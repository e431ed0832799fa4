using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A game on a page of the web that this house doesn't have.</summary>
sealed class FruitParty
{
    [Post(VornaSwaggerProtocal.FruitGameConfig)]
    public static FruitGameConfigModel Tell() => new();
}
