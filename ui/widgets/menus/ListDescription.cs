using Ostrel.Service;

namespace Ostrel;

/// <summary>A list of a menu with its rows made.</summary>
public sealed class ListDescription
{
    private const string Questions = "HELP_FAQ";

    private readonly List<SectionDescription> _sections = [];

    private ListDescription(string name) => Name = name;

    public string Name { get; }
    public IReadOnlyList<SectionDescription> Sections => _sections;
    public int SectionsCount => _sections.Count;
    public SectionDescription this[int index] => _sections[index];

    /// <summary>The rows come from the texts of the help instead of the menu's file.</summary>
    public static bool IsHelp(string name) => name == Questions || CustomProvider.Supports(name);

    /// <summary>Makes the rows. What is damaged is left out and reported; the rest shows.</summary>
    /// <param name="sections">As the menu's file has them.</param>
    /// <param name="parent">The rows are made below it.</param>
    public static ListDescription Read(string name, IReadOnlyList<object?>? sections, IMenuController controller, IMenuBuilder builder, SceneObject parent)
    {
        var list = new ListDescription(name);
        if (name == Questions)
            list.Add(null, Folding(FAQProvider.CreateFAQ()).Select(row => new FAQMenuItem(row)), controller, builder, parent);
        else if (CustomProvider.Supports(name))
            list.Add(null, CustomProvider.CreateList(name).Select(row => new HowToMenuItem(row)), controller, builder, parent);
        else
            foreach (var entry in sections ?? [])
                list.Read(entry, controller, builder, parent);
        return list;
    }

    /// <summary>Each answer right after its question, where it folds open.</summary>
    private static IEnumerable<FAQRow> Folding(IReadOnlyList<FAQRow> rows) =>
        rows.Take(rows.Count / 2).Zip(rows.Skip(rows.Count / 2)).SelectMany(pair => new[] { pair.First, pair.Second });

    private void Read(object? entry, IMenuController controller, IMenuBuilder builder, SceneObject parent)
    {
        if (entry is not Dictionary<string, object?> section || section.GetValueOrDefault("items") is not List<object?> rows || !section.ContainsKey("name"))
        {
            Log.Error($"The menu list {Name} has a damaged section");
            return;
        }

        var items = rows.OfType<Dictionary<string, object?>>().Select(controller.CreateItem).OfType<IMenuItem>();
        Add(section["name"] as string, items, controller, builder, parent);
    }

    private void Add(string? name, IEnumerable<IMenuItem> items, IMenuController controller, IMenuBuilder builder, SceneObject parent)
    {
        var made = new List<IMenuItem>();
        foreach (var item in items)
        {
            item.Init(controller, builder, parent);
            made.Add(item);
        }

        _sections.Add(new(name, made));
    }
}
