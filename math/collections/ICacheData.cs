namespace Ostrel;

/// <summary>A function of an object and a key that may remember what it found.</summary>
public interface ICacheData<O, T, R>
{
    R CachedData(O obj, T param);

    /// <summary>Computes, and neither reads nor changes what is remembered.</summary>
    R Data(O obj, T param);

    /// <summary>Computes, and tells whether the result differs from the remembered one, which it replaces.</summary>
    bool IsNew(O obj, T param);
}
