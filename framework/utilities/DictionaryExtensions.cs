/*
 * Looks a key up once; a stored null wins over the default.
 */
namespace Ostrel;

public static class DictionaryExtensions
{
    public static TValue GetOrElse<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue defaultValue) =>
        dictionary.TryGetValue(key, out var value) ? value : defaultValue;
}
