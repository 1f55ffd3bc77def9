-- Like `require`, but runs the file anew: a download may have replaced it.
return function(name)
    package.loaded[name] = nil
    return require(name)
end
