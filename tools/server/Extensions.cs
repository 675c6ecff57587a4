/*
 * Copies HTTP headers into a dictionary with the caller's comparer, joining several values of one
 * header by commas.
 */
using Microsoft.AspNetCore.Http;

namespace Ostrel.Server;

internal static class Extensions
{
    public static IReadOnlyDictionary<string, string> ToDictionary(this IHeaderDictionary headers, StringComparer comparer) =>
        headers.ToDictionary(header => header.Key, header => header.Value.ToString(), comparer);
}
