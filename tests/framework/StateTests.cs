/*
 * Tests settings that keep their value in Preferences, and the separate containers of
 * PreferencesEx. A state is made from a default, a key and a prefix that goes before the key;
 * setting Value stores it and raises ValueChanged, which some tests count in _changes. A second
 * state with the same key shows what was really stored.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class StateTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();
    private int _changes;

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void A_change_is_stored_and_announced_once()
    {
        var state = new BoolState(true, "IsImperial", "AppSettings.");
        state.ValueChanged += () => _changes++;
        Assert.True(state.Value);

        // The value was read before and is the same, so this is no change and not even the default
        // gets stored.
        state.Value = true;
        Assert.False(Preferences.Has("AppSettings.IsImperial"));

        state.Value = false;
        Assert.Equal((1, 0), (_changes, Preferences.Int("AppSettings.IsImperial")));
        Assert.False(new BoolState(true, "IsImperial", "AppSettings.").Value);
    }

    [Fact]
    public void A_state_that_was_never_read_is_stored_with_its_default_too()
    {
        var state = new StringState("a", "Name", "");
        state.ValueChanged += () => _changes++;

        // Unlike above, Value wasn't read first, so setting it to its own default still counts as
        // a change.
        state.Value = "a";

        Assert.Equal((1, "a"), (_changes, Preferences.String("Name")));
    }

    [Fact]
    public void Tiny_steps_of_a_number_stay_in_memory()
    {
        var state = new FloatState(1, "Size", "") { Value = 1 };
        state.ValueChanged += () => _changes++;

        state.Value = 1.000005f;

        // The initializer stored 1 before the listener was added. The step of 0.000005 then shows
        // in Value but is neither stored nor announced.
        Assert.Equal((0, 1.000005f, 1f), (_changes, state.Value, Preferences.Float("Size")));
    }

    [Fact]
    public void A_date_comes_back_to_the_tick_and_a_damaged_one_is_the_default()
    {
        var moment = new DateTime(2024, 3, 5, 13, 5, 0, DateTimeKind.Local).AddTicks(7);
        _ = new DateTimeState(default, "Seen", "") { Value = moment };
        // The 7 extra ticks would be lost in a text with milliseconds only. The kind isn't kept:
        // Local comes back as Unspecified.
        Assert.Equal((moment.Ticks, DateTimeKind.Unspecified), (Read("Seen").Ticks, Read("Seen").Kind));

        Preferences.Set("Seen", "yesterday");
        Assert.Equal(new DateTime(2000, 1, 1), Read("Seen"));
        Assert.Equal("Warning: The setting Seen holds no date: \"yesterday\"", Assert.Single(_log.All));
    }

    [Fact]
    public void A_text_can_be_taken_back()
    {
        var state = new StringState("default", "Name", "") { Value = "given" };

        // Null removes the key, after which Value gives the default again.
        state.Value = null;

        Assert.False(Preferences.Has("Name"));
        Assert.Equal("default", state.Value);
    }

    [Fact]
    public void A_container_is_a_store_of_its_own()
    {
        PreferencesEx.SetInt("Place", 1);
        PreferencesEx.SetInt("Place", 2, "widget");
        PreferencesEx.SetBool("IsPartial", true, "widget");

        // "Place" holds 1 and 2 side by side, and "IsPartial" exists only in the container, so
        // asking without one finds no such key.
        Assert.Equal((1, 2, true, false), (PreferencesEx.GetInt("Place"), PreferencesEx.GetInt("Place", 0, "widget"),
            PreferencesEx.GetBool("IsPartial", false, "widget"), PreferencesEx.HasKey("IsPartial")));

        PreferencesEx.DeleteAll("widget");
        Assert.Equal((1, 0), (PreferencesEx.GetInt("Place", 0, ""), PreferencesEx.GetInt("Place", 0, "widget")));
    }

    /// <summary>
    /// Makes a new state for each call, so the value comes from Preferences and not from the memory
    /// of an earlier state.
    /// </summary>
    private static DateTime Read(string key) => new DateTimeState(new DateTime(2000, 1, 1), key, "").Value;
}
