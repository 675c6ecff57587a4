/*
 * Tests how ServiceInitializer builds, finds and disposes services. Start gives the groups to an
 * initializer on a new Boot object, which creates the named classes and the templates; the tests
 * then look services up by class or interface and read the log for what failed. The nested classes
 * are the services: Failing throws until a Permit was built, Circle and Square note their
 * disposal. Both notes are static and outlive a test, so the constructor resets them.
 */
using System.Runtime.CompilerServices;
using Xunit;

namespace Ostrel.Tests;

public sealed class ServiceInitializerTests : IDisposable
{
    /// <summary>
    /// Static, because services are built from their class names and have no reference to the test
    /// that started them.
    /// </summary>
    private static readonly List<string> _ended = [];
    private static bool _mayBeBuilt;

    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();

    public ServiceInitializerTests()
    {
        _ended.Clear();
        _mayBeBuilt = false;
    }

    private interface IShape;

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void What_cannot_be_built_costs_one_line_and_the_rest_follows_in_order()
    {
        // Failing throws and Misspelt names no class, which gives the two error lines. The second
        // Circle and the empty name are passed over without one.
        Start(new InitializerGroup("Start", Name<Dispatcher>(), Name<Failing>(), "Ostrel.Tests.Misspelt", Name<Circle>(), Name<Circle>(), "", Name<Square>()));

        Assert.Equal(["Dispatcher", "Circle", "Square"], ServiceInitializer.ClassInstances.Keys.Select(type => type.Name));
        Assert.Equal(["Info: Service Ostrel.Dispatcher", $"Info: Service {Name<Circle>()}", $"Info: Service {Name<Square>()}"],
            _log.All.Where(line => line.StartsWith("Info: Service ")));
        Assert.Collection(_log.Errors,
            line => Assert.StartsWith($"Class {Name<Failing>()} can't be initialized: System.Reflection.TargetInvocationException: ", line),
            line => Assert.Equal("Class Ostrel.Tests.Misspelt not found", line));
    }

    [Fact]
    public void Of_an_inner_failure_700_characters_of_the_stack_are_kept()
    {
        Start(new InitializerGroup("Start", Name<Dispatcher>(), Name<Failing>()));

        // At most three pieces: the message, the line of the inner exception, and the whole rest,
        // whose length is that of the stack kept.
        var lines = Assert.Single(_log.Errors).Split('\n', 3);
        Assert.Equal("InnerEx: System.InvalidOperationException: not yet", lines[1]);
        Assert.Equal(700, lines[2].Length);
    }

    [Fact]
    public void A_service_that_must_be_there_says_who_misses_it()
    {
        Assert.Null(ServiceInitializer.Instance<IShape>());
        // Where Instance gives null, Require throws, and its message names the class that asked as
        // well as the service.
        var missing = Assert.Throws<InvalidOperationException>(() => ServiceInitializer.Require<IShape>());
        Assert.StartsWith("ServiceInitializerTests needs the service IShape", missing.Message);
        Start(new InitializerGroup("Start", Name<Circle>()));
        Assert.IsType<Circle>(ServiceInitializer.Require<IShape>());
    }

    [Fact]
    public void A_class_that_fails_in_one_group_may_be_built_by_a_later_one()
    {
        // Permit stands before Failing in the second group and sets _mayBeBuilt, so the second
        // attempt succeeds; the order of these two names matters.
        Start(new InitializerGroup("First", Name<Dispatcher>(), Name<Failing>()), new InitializerGroup("Second", Name<Permit>(), Name<Failing>()));

        Assert.NotNull(ServiceInitializer.Instance<Failing>());
    }

    [Fact]
    public void A_component_gets_an_object_of_its_own_that_survives_the_boot_scene()
    {
        var boot = Start(new InitializerGroup("Start", Name<Part>()));

        var part = ServiceInitializer.Instance<Part>();
        Assert.Equal($"/Boot/{Name<Part>()}", part!.SceneObject.Path);
        // The part is a child of Boot, so the root is the object to check for surviving a change
        // of scenes.
        Assert.True(boot.SurvivesScenes);
    }

    [Fact]
    public void A_template_gives_one_service_for_each_kind_of_component_on_its_root()
    {
        var template = new Template("Bridge", root =>
        {
            root.Add<Part>();
            root.Add<Part>();
            root.Add<MeshRenderer>();
            new SceneObject("Child", root).Add<OtherPart>();
        });
        // The template is listed twice and the group started twice, but the only error comes from
        // the second Part on the root. OtherPart sits on a child and becomes no service.
        var group = new InitializerGroup("Start") { Templates = [template, template] };

        Start(group, group);

        Assert.Equal([typeof(Part)], ServiceInitializer.ClassInstances.Keys);
        Assert.Equal($"A component of the type {Name<Part>()} already exists: the one of template Bridge is no service", Assert.Single(_log.Errors));
    }

    [Fact]
    public void Services_are_disposed_in_reverse_order()
    {
        var boot = Start(new InitializerGroup("Start", Name<Circle>(), Name<Square>()));

        boot.Destroy();

        // Circle was built first and is disposed last, so a service can still use those built
        // before it while it is being disposed.
        Assert.Equal(["Square", "Circle"], _ended);
        Assert.Null(ServiceInitializer.Instance<Circle>());
    }

    [Fact]
    public void An_interface_stays_bound_to_the_first_object_until_that_is_unregistered()
    {
        var (circle, square) = (new Circle(), new Square());
        ServiceInitializer.RegisterInstance(circle);
        ServiceInitializer.RegisterInstance(square);
        Assert.Same(circle, ServiceInitializer.Instance<IShape>());

        // Even naming the interface outright doesn't replace the first binding. Only when the
        // circle is unregistered does IShape pass to the square, which is still registered.
        ServiceInitializer.RegisterInstance<IShape>(square);
        Assert.Same(circle, ServiceInitializer.Instance<IShape>());

        ServiceInitializer.UnregisterInstance(circle);
        Assert.Null(ServiceInitializer.Instance<Circle>());
        Assert.Same(square, ServiceInitializer.Instance<IShape>());
    }

    [Fact]
    public void Many_threads_may_look_up_for_the_first_time()
    {
        var circle = new Circle();
        ServiceInitializer.RegisterInstance(circle);

        // The two interfaces are first asked for inside the loop, so many threads may race to bind
        // them; each must get the same circle.
        Parallel.For(0, 1000, i =>
        {
            Assert.Same(circle, ServiceInitializer.Instance<IShape>());
            Assert.Same(circle, ServiceInitializer.Instance<IDisposable>());
            Assert.Null(ServiceInitializer.Instance<Square>());
        });
        Assert.Equal([typeof(Circle)], ServiceInitializer.ClassInstances.Keys.Take(1));
        // The entries are Circle and the two interfaces it was found by; looking for Square in
        // vain adds none.
        Assert.Equal(3, ServiceInitializer.ClassInstances.Count);
    }

    /// <summary>
    /// For a nested class this gives "Ostrel.Tests.ServiceInitializerTests+Circle", the form by
    /// which reflection finds a type.
    /// </summary>
    private static string Name<T>() => typeof(T).FullName!;

    /// <summary>
    /// Returns the object that carries the initializer, so that a test can destroy it to end the
    /// services.
    /// </summary>
    private static SceneObject Start(params InitializerGroup[] groups)
    {
        var boot = new SceneObject("Boot");
        boot.Add<ServiceInitializer>(initializer => initializer.Groups = [.. groups]);
        return boot;
    }

    private class Circle : IShape, IDisposable
    {
        public void Dispose() => _ended.Add("Circle");
    }

    private sealed class Square : IShape, IDisposable
    {
        public void Dispose() => _ended.Add("Square");
    }

    private sealed class Permit
    {
        public Permit() => _mayBeBuilt = true;
    }

    private sealed class Part : Component;
    private sealed class OtherPart : Component;

    private sealed class Failing
    {
        /// <summary>
        /// Twenty nested calls make the stack trace longer than 700 characters, without which the
        /// test of the cut would have nothing to cut.
        /// </summary>
        public Failing() => Dig(20);

        // Optimized, the recursion would leave no trace on the stack.
        [MethodImpl(MethodImplOptions.NoInlining | MethodImplOptions.NoOptimization)]
        private static void Dig(int depth)
        {
            if (depth > 0)
                Dig(depth - 1);
            else if (!_mayBeBuilt)
                throw new InvalidOperationException("not yet");
        }
    }
}
