/*
 * Declares a struct without fields, so any two of its values are equal.
 */
namespace Ostrel;

public readonly struct Matrix4;
