using System.Security.Cryptography;
using System.Text;

namespace Ostrel;

public static class Cryptography
{
    /// <summary>A short name for a text, in 32 lower-case hexadecimal digits. Characters beyond ASCII count as "?". No protection against forgery.</summary>
    public static string MD5Hash(string input) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(input)));
}
