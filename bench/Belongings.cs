/*
 * Walks the graph of live objects by reflection and counts what it meets. The roots are the static
 * fields of the assemblies that IsOurs accepts, without this one; Visit decides what is worth a
 * look and puts it on a stack, and Look counts it and visits what it refers to. Comparing two
 * results of Count shows what has grown in between.
 */
using System.Collections;
using System.Reflection;

namespace Ostrel.Benches;

/// <summary>Everything that the program holds: its objects by type, and the handlers that wait on events, by method.</summary>
internal static class Belongings
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Kept between calls, as looking up the fields by reflection is slow and many objects share a
    /// type.
    /// </summary>
    private static readonly Dictionary<Type, FieldInfo[]> _fields = [];

    public static Dictionary<string, int> Count()
    {
        var counts = new Dictionary<string, int>();
        // By reference, so that two equal records count as two, and circles come to an end.
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        var waiting = new Stack<object>();
        // Static fields of open generic types can't be read, so these types are left out as roots.
        foreach (var type in AppDomain.CurrentDomain.GetAssemblies().Where(static it => IsOurs(it)).SelectMany(static it => it.GetTypes()))
            if (!type.ContainsGenericParameters && type.Assembly != typeof(Belongings).Assembly)
                foreach (var field in type.GetFields(Declared | BindingFlags.Static).Where(static it => !it.IsLiteral && MayHold(it.FieldType)))
                    Visit(field.GetValue(null));
        // A stack instead of recursion: a long chain of objects would otherwise overflow the
        // thread's own.
        while (waiting.TryPop(out var one))
            Look(one);
        foreach (var kind in (ReadOnlySpan<string>)["mesh", "material", "texture"])
            counts[kind] = Leaks.Count(kind);
        return counts;

        void Visit(object? one)
        {
            if (one is null or string or Type or MemberInfo or Assembly or Thread or Task or IntPtr)
                return;
            // A struct arrives in a fresh box each time and has no identity to remember, so it is
            // looked through at once.
            if (one.GetType().IsValueType)
                Look(one);
            else if (seen.Add(one))
                waiting.Push(one);
        }

        void Look(object one)
        {
            var type = one.GetType();
            if (one is Delegate handler)
            {
                // An event with three handlers counts three times, and each target is held by it.
                foreach (var single in handler.GetInvocationList())
                {
                    Add($"handler {single.Method.DeclaringType}.{single.Method.Name}");
                    Visit(single.Target);
                }

                return;
            }

            if (one is Array all)
            {
                if (MayHold(type.GetElementType()!))
                    foreach (var element in (IEnumerable)all)
                        Visit(element);
                return;
            }

            // Own classes are counted and entered, collections only entered, and other classes end
            // the walk: what only they hold isn't found. A list leads through its array to its
            // elements.
            if (IsOurs(type.Assembly) && !type.IsValueType)
                Add(type.ToString());
            else if (!type.IsValueType && type.Namespace?.StartsWith("System.Collections", StringComparison.Ordinal) != true)
                return;
            foreach (var field in FieldsOf(type))
                Visit(field.GetValue(one));
        }

        void Add(string name) => counts[name] = counts.GetValueOrDefault(name) + 1;
    }

    private static bool IsOurs(Assembly assembly) => assembly.GetName().Name!.StartsWith("Tavoro", StringComparison.Ordinal);

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (_fields.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        // Goes up through the base types, because reflection doesn't give their private fields
        // with those of the derived one.
        for (var it = type; it != null && it != typeof(object); it = it.BaseType)
            fields.AddRange(it.GetFields(Declared | BindingFlags.Instance).Where(static field => MayHold(field.FieldType)));
        return _fields[type] = [.. fields];
    }

    // Plain numbers, and what reflection can't read.
    private static bool MayHold(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type.IsPointer || type.IsByRefLike || type.IsFunctionPointer
            || type == typeof(string) || type == typeof(decimal))
            return false;
        // A struct is worth a look only if a field of it is, at any depth: a pair of int and
        // object is, a pair of int and string isn't.
        return !type.IsValueType
            || type.GetFields(Declared | BindingFlags.Instance).Any(static field => field.FieldType != field.DeclaringType && MayHold(field.FieldType));
    }
}
