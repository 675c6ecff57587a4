using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;

namespace Ostrel;

/// <summary>
/// Compiles the program's own functions on a worker while the program starts: one that is first needed with the picture in view would hold it up.
/// </summary>
public static class EarlyCode
{
    /// <summary>
    /// For functions with long loops that hold up the picture: they are compiled well from the beginning.
    /// All others begin as quick sketches, and one that is long in its first call would be compiled again in the midst of it.
    /// </summary>
    public const MethodImplOptions Whole = MethodImplOptions.AggressiveOptimization;

    internal static Thread Compile()
    {
        var worker = new Thread(CompileAll) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "early code" };
        worker.Start();
        return worker;
    }

    private static void CompileAll()
    {
        foreach (var part in Registered.Parts)
            Compile(part);
    }

    /// <summary>Goes by the tables of the file: the platform's descriptions of so many functions would take 30 MB in the midst of the start.</summary>
    private static unsafe void Compile(Assembly part)
    {
        if (!part.TryGetRawMetadata(out var tables, out var length))
            return;
        var reader = new MetadataReader(tables, length);
        foreach (var typeHandle in reader.TypeDefinitions)
        {
            var type = reader.GetTypeDefinition(typeHandle);
            if (type.GetGenericParameters().Count > 0)
                continue;
            foreach (var handle in type.GetMethods())
            {
                var method = reader.GetMethodDefinition(handle);
                // Abstract ones, and those of native code, have no body.
                if (method.RelativeVirtualAddress == 0 || method.GetGenericParameters().Count > 0)
                    continue;
                try
                {
                    var found = part.ManifestModule.ModuleHandle.GetRuntimeMethodHandleFromMetadataToken(MetadataTokens.GetToken(handle));
                    // Without an address those that answer for an interface would be passed over.
                    found.GetFunctionPointer();
                    RuntimeHelpers.PrepareMethod(found);
                }
                catch (Exception e) when (e is not OutOfMemoryException)
                {
                    // Whoever calls it will hear of it.
                    Log.Info($"{reader.GetString(type.Name)}.{reader.GetString(method.Name)} can't be compiled early: {e.Message}");
                }
            }
        }
    }
}
