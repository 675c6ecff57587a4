using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Ostrel;

/// <summary>Finds the static functions that register themselves by a mark, in all parts of the program.</summary>
public static class Registered
{
    private static readonly Lazy<Assembly[]> _parts = new(() => Assemblies().ToArray());

    internal static IReadOnlyList<Assembly> Parts => _parts.Value;

    /// <summary>A class by its full name, in whichever part it lives.</summary>
    public static Type? Class(string fullName) => Parts.Select(part => part.GetType(fullName)).FirstOrDefault(type => type != null);

    /// <summary>Every marked function with each of its marks.</summary>
    public static IEnumerable<(TAttribute Mark, MethodInfo Method)> Methods<TAttribute>() where TAttribute : Attribute =>
        from part in Parts
        from method in Marked(part, typeof(TAttribute)).Distinct()
        from mark in method.GetCustomAttributes<TAttribute>()
        select (mark, method);

    /// <summary>
    /// Looks into the tables of the file: to ask all classes, the platform would have to load them, and the first picture would wait for that.
    /// </summary>
    private static unsafe List<MethodInfo> Marked(Assembly part, Type mark)
    {
        var found = new List<MethodInfo>();
        if (!part.TryGetRawMetadata(out var tables, out var length))
            return found;
        var reader = new MetadataReader(tables, length);
        foreach (var handle in reader.CustomAttributes)
        {
            var attribute = reader.GetCustomAttribute(handle);
            if (attribute.Parent.Kind == HandleKind.MethodDefinition && reader.StringComparer.Equals(NameOf(reader, attribute.Constructor), mark.Name)
                && part.ManifestModule.ResolveMethod(MetadataTokens.GetToken(attribute.Parent)) is MethodInfo { IsStatic: true } method)
                found.Add(method);
        }

        return found;
    }

    /// <summary>Of the mark's class, which lives in this part or in another one.</summary>
    private static StringHandle NameOf(MetadataReader reader, EntityHandle constructor) => constructor.Kind switch
    {
        HandleKind.MethodDefinition => reader.GetTypeDefinition(reader.GetMethodDefinition((MethodDefinitionHandle)constructor).GetDeclaringType()).Name,
        HandleKind.MemberReference when reader.GetMemberReference((MemberReferenceHandle)constructor).Parent is { Kind: HandleKind.TypeReference } type =>
            reader.GetTypeReference((TypeReferenceHandle)type).Name,
        _ => default,
    };

    /// <summary>All parts lie beside the program; the platform would load most of them only when first used.</summary>
    private static IEnumerable<Assembly> Assemblies() =>
        Directory.EnumerateFiles(AppContext.BaseDirectory, "Tavoro*.dll").Order(StringComparer.Ordinal)
            .Select(file => Assembly.Load(Path.GetFileNameWithoutExtension(file)));
}
