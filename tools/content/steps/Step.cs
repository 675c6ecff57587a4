using System.Reflection;

namespace Ostrel.Content;

/// <summary>One step with its record on the disk.</summary>
internal sealed class Step(StepAttribute names, Action<StepFiles> make)
{
    public string Name => names.Name;

    private static string Records => Path.Combine(Places.Artifacts, "steps");

    private string RecordPath => Path.Combine(Records, Name);

    public static List<Step> FindAll(IEnumerable<Type> types)
    {
        var steps = new List<Step>();
        foreach (var type in types)
            foreach (var method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (method.GetCustomAttribute<StepAttribute>() is { } names)
                    steps.Add(new Step(names, method.CreateDelegate<Action<StepFiles>>()));
        return steps;
    }

    /// <summary>What steps have written that there are no more goes with them.</summary>
    /// <param name="steps">All that there are.</param>
    public static void RemoveOthers(List<Step> steps)
    {
        if (!Directory.Exists(Records))
            return;
        var records = Directory.GetFiles(Records).ToLookup(record => steps.Exists(step => step.RecordPath == record));
        if (!records[false].Any())
            return;
        var kept = records[true].SelectMany(Written).ToHashSet();
        foreach (var record in records[false])
        {
            foreach (var output in Written(record).Where(output => !kept.Contains(output)))
                if (Path.Combine(Places.Built, output) is var file && File.Exists(file))
                    File.Delete(file);
            File.Delete(record);
        }

        static IEnumerable<string> Written(string record) => Inputs.Load(record)?.Outputs.Keys ?? Enumerable.Empty<string>();
    }

    /// <summary>Whether this step reads something that the other one writes.</summary>
    public bool Needs(Step other) => other.Writes.Any(written => names.Reads.Any(read => Places.Covers(read, written) || Places.Covers(written, read)));

    public bool HasPackages => names.Packages.Length > 0;

    /// <summary>What the step is made from now, or nothing when all that it wrote is still as it should be.</summary>
    public Inputs? Due(bool always)
    {
        var record = Inputs.Load(RecordPath);
        var inputs = Inputs.Now(names, record);
        if (always || !inputs.IsSameAs(record) || !inputs.HasWhatItWrote())
            return inputs;
        if (!inputs.HasTimesOf(record!))
            inputs.Save(RecordPath);
        return null;
    }

    /// <returns>How many files it wrote.</returns>
    public int Make(Inputs inputs)
    {
        var made = Path.Combine(Places.Artifacts, "made", Name);
        if (Directory.Exists(made))
            Directory.Delete(made, recursive: true);
        Directory.CreateDirectory(made);
        make(new StepFiles(names, made));
        Place(made, inputs);
        return inputs.Outputs.Count;
    }

    private string[] Writes => names.Writes;

    /// <summary>Renames the new files into place. Without its record a step that is stopped here runs again.</summary>
    private void Place(string made, Inputs inputs)
    {
        Directory.CreateDirectory(Records);
        File.Delete(RecordPath);
        var outputs = Places.Files(made).Select(file => Path.GetRelativePath(made, file)).Order(StringComparer.Ordinal).ToList();
        foreach (var output in outputs)
        {
            var target = Path.Combine(Places.Built, output);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Move(Path.Combine(made, output), target, overwrite: true);
        }
        foreach (var gone in inputs.Outputs.Keys.Except(outputs))
            File.Delete(Path.Combine(Places.Built, gone));
        Directory.Delete(made, recursive: true);
        inputs.SetOutputs(outputs);
        inputs.Save(RecordPath);
    }
}
