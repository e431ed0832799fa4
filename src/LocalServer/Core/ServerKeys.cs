using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>The server's key pairs, made at its first start and kept in its data folder, readable by the owner alone.</summary>
sealed class ServerKeys(string folder) : IDisposable
{
    public RSA Rest { get; } = Load(Path.Combine(folder, "rest.key"), 2048);
    public RSA RoomApi { get; } = Load(Path.Combine(folder, "room.key"), 1024);

    public static string PublicText(RSA key) => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    public void Dispose()
    {
        Rest.Dispose();
        RoomApi.Dispose();
    }

    static RSA Load(string file, int bits)
    {
        var key = RSA.Create();
        try
        {
            key.ImportFromPem(FinishedFile.Read(file, File.ReadAllText));
        }
        catch (Exception exception) when (!FinishedFile.IsHeld(exception) && exception is IOException or ArgumentException or CryptographicException)
        {
            key.KeySize = bits;
            PrivateFile.Write(file, key.ExportPkcs8PrivateKeyPem());
        }
        return key;
    }
}
