using System.Reflection;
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

    private const BindingFlags Own = BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    internal static Thread Compile()
    {
        var worker = new Thread(CompileAll) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "early code" };
        worker.Start();
        return worker;
    }

    private static void CompileAll()
    {
        foreach (var type in Registered.Types)
        {
            if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
                continue;
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
            {
                if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                    continue;
                try
                {
                    // Without an address those that answer for an interface would be passed over.
                    method.MethodHandle.GetFunctionPointer();
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
                }
                catch (Exception e) when (e is not OutOfMemoryException)
                {
                    // Whoever calls it will hear of it.
                    Log.Info($"{type.Name}.{method.Name} can't be compiled early: {e.Message}");
                }
            }
        }
    }
}
