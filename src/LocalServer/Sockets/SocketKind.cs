namespace Vorna.LocalServer;

public enum SocketKind
{
    Hall,
    Game,
    Gateway,
    Room,
}
