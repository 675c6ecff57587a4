using System.Reflection;

namespace Ostrel;

/// <summary>Finds the static functions that register themselves by a mark, in all parts of the program.</summary>
public static class Registered
{
    private static readonly Lazy<Assembly[]> Parts = new(() => Assemblies().ToArray());
    private static readonly Lazy<Type[]> StaticClasses = new(() => Types.Where(t => t is { IsAbstract: true, IsSealed: true }).ToArray());

    internal static IEnumerable<Type> Types => Parts.Value.SelectMany(part => part.GetTypes());

    /// <summary>A class by its full name, in whichever part it lives.</summary>
    public static Type? Class(string fullName) => Parts.Value.Select(part => part.GetType(fullName)).FirstOrDefault(type => type != null);

    /// <summary>Every marked function with each of its marks.</summary>
    public static IEnumerable<(TAttribute Mark, MethodInfo Method)> Methods<TAttribute>() where TAttribute : Attribute =>
        from type in StaticClasses.Value
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        where method.IsDefined(typeof(TAttribute), inherit: false)
        from mark in method.GetCustomAttributes<TAttribute>()
        select (mark, method);

    /// <summary>All parts lie beside the program; the platform would load most of them only when first used.</summary>
    private static IEnumerable<Assembly> Assemblies() =>
        Directory.EnumerateFiles(AppContext.BaseDirectory, "Tavoro*.dll").Order(StringComparer.Ordinal)
            .Select(file => Assembly.Load(Path.GetFileNameWithoutExtension(file)));
}
