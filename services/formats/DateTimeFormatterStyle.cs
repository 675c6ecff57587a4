/*
 * Selects how long a date or time is written, or omits it.
 */
namespace Ostrel;

public enum DateTimeFormatterStyle { None, Short, Medium, Long }
