namespace Core.Requirements;

/// <summary>A condition of a configuration: plain data, judged by a checker.</summary>
public interface IRequirement;
