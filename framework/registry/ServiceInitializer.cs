using System.Diagnostics;
using System.Reflection;

namespace Ostrel;

/// <summary>Builds the services of the program in the order of its groups, and disposes them at the end in reverse.</summary>
/// <remarks>A service that can't be built costs one log line, never the start.</remarks>
[Order(-900)]
public sealed partial class ServiceInitializer : Component
{
    private const int LongestInnerStack = 700;

    private static readonly HashSet<Template> _instantiatedTemplates = [];
    private static readonly HashSet<Type> _templateComponents = [];

    private readonly List<IDisposable> _disposables = [];

    public List<InitializerGroup> Groups { get; set; } = [];

    protected override void OnCreate()
    {
        SceneObject.SurvivesScenes = true;
        var watch = Stopwatch.StartNew();
        foreach (var group in Groups)
            Initialize(group);
        Log.Info($"Services ready in {watch.ElapsedMilliseconds} ms");
    }

    /// <summary>Builds a group later than the others, for services that ask for what a scene brings.</summary>
    public void Initialize(InitializerGroup group)
    {
        Initialize(group.Classes, SceneObject);
        Initialize(group.Templates, SceneObject);
    }

    protected override void OnDestroy()
    {
        // Later services may use earlier ones until their own end.
        for (var i = _disposables.Count - 1; i >= 0; i--)
        {
            try
            { _disposables[i].Dispose(); }
            catch (Exception e) { Log.Error($"{_disposables[i].GetType().FullName} can't be disposed: {e}"); }
        }
        _disposables.Clear();
        ClearAll();
    }

    /// <summary>Whether a class name of a group would be built.</summary>
    public static bool IsClassValid(string? className)
    {
        if (string.IsNullOrEmpty(className) || Registered.Class(className) is not { } type)
            return false;
        if (typeof(ISingleton).IsAssignableFrom(type))
            return InstanceProperty(type) is not null;
        return typeof(Component).IsAssignableFrom(type) || type.GetConstructor(Type.EmptyTypes) is not null;
    }

    private void Initialize(List<string> classNames, SceneObject parent)
    {
        foreach (var name in classNames)
        {
            if (string.IsNullOrEmpty(name))
                continue;
            if (Registered.Class(name) is not { } type)
            {
                Log.Error($"Class {name} not found");
                continue;
            }
            if (ClassInstances.ContainsKey(type) || CreateInstance(type, name, parent) is not { } service)
                continue;
            Register(type, service);
            if (service is IDisposable disposable and not Component)
                _disposables.Add(disposable);
            Log.Info($"Service {name}");
        }
    }

    private static void Initialize(List<Template> templates, SceneObject parent)
    {
        foreach (var template in templates)
        {
            if (template is null || _instantiatedTemplates.Contains(template))
                continue;
            SceneObject copy;
            try
            { copy = template.Create(parent); }
            catch (Exception e)
            {
                Log.Error($"Template {template.Name} can't be instantiated: {e.Message}");
                continue;
            }
            _instantiatedTemplates.Add(template);
            var components = new List<Component>();
            copy.All(components);
            foreach (var component in components)
            {
                var type = component.GetType();
                if (component.SceneObject != copy || type.Assembly == typeof(Component).Assembly)
                    continue;
                if (!_templateComponents.Add(type))
                {
                    Log.Error($"A component of the type {type.FullName} already exists: the one of template {template.Name} is no service");
                    continue;
                }
                Register(type, component);
                Log.Info($"Service {type.FullName} from {template.Name}");
            }
        }
    }

    private static object? CreateInstance(Type type, string name, SceneObject parent)
    {
        SceneObject? home = null;
        try
        {
            if (typeof(ISingleton).IsAssignableFrom(type))
                return (InstanceProperty(type) ?? throw new MissingMemberException(name, "Instance")).GetValue(null);
            if (!typeof(Component).IsAssignableFrom(type))
                return Activator.CreateInstance(type);
            home = new SceneObject(name, parent);
            return home.Add(type);
        }
        catch (Exception e)
        {
            home?.Destroy();
            var message = Describe(name, e);
            Log.Error(message);
            CrashReporterHelper.LogException(new InvalidOperationException(message, e));
            return null;
        }
    }

    private static string Describe(string name, Exception e)
    {
        var message = $"Class {name} can't be initialized: {e.GetType().FullName}: {e.Message}";
        if (e.InnerException is not { } inner)
            return message;
        var stack = inner.StackTrace;
        return $"{message}\nInnerEx: {inner.GetType().FullName}: {inner.Message}\n"
            + (stack is null ? "NULL STACK" : stack[..Math.Min(stack.Length, LongestInnerStack)]);
    }

    private static PropertyInfo? InstanceProperty(Type type)
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly;
        return type.GetProperty("Instance", Own) ?? type.BaseType?.GetProperty("Instance", Own);
    }
}
