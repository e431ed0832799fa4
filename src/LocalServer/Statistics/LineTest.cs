using System.Security.Cryptography;
using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Answers a client that measures how fast its line is: something to fetch, and a place to send it back to.</summary>
sealed class LineTest
{
    const int Length = 128 * 1024;

    /// <summary>Nothing on the way can pack it into less.</summary>
    static readonly string load = Convert.ToBase64String(RandomNumberGenerator.GetBytes(Length * 3 / 4));

    [Post("/VornaGame/MeshSpeed/MeshNetworkDownloadSpeed", BeforeLogin = true)]
    public static MeshSpeedModel Send() => new() { data = load };

    [Post("/VornaGame/MeshSpeed/MeshNetworkUploadSpeed", BeforeLogin = true)]
    public static bool Take(JsonObject body) => body.Count > 0;
}
