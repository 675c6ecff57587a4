/*
 * Selects the event that HardwareInputManager.ExternalClick raises; a value without its own case
 * there counts as Click.
 */
namespace Ostrel;

public enum HardwareButton { Back, Menu, Play, Click }
