using System.Security.Cryptography;
using System.Text;

namespace Vorna.LocalServer;

/// <summary>What the database keeps of a secret that a client brings: enough to know it again, too little to use it.</summary>
static class SecretHash
{
    public static byte[] Of(string secret) => SHA256.HashData(Encoding.UTF8.GetBytes(secret));
}
