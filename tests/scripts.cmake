# Read by ctest: makes a test of each script in the folder `scripts`, played by `program`; when
# TEST_WORD is set, only of those whose name has it. PICTURES=/tmp ./test play  keeps the shots, too.
file(GLOB files ${scripts}/*.play)
string(TOLOWER "$ENV{TEST_WORD}" word)
foreach(file IN LISTS files)
  get_filename_component(name ${file} NAME_WE)
  string(TOLOWER "play.${name}" lower)
  string(FIND "${lower}" "${word}" at)
  if(at GREATER -1)
    set(options --script ${file})
    if(name MATCHES "^level_([0-9]+)")  # it begins there
      list(APPEND options --level ${CMAKE_MATCH_1})
    endif()
    if(name MATCHES "_hero_([0-9])$")
      list(APPEND options --hero ${CMAKE_MATCH_1})
    endif()
    set(environment)
    if("$ENV{PICTURES}" STREQUAL "")
      set(environment GAME_SHOTS=none)  # nobody will look at them
    endif()
    if(name MATCHES "^foe_([0-9]+)")  # it meets that enemy, in the first level
      list(APPEND options --level 700001)
      list(APPEND environment GAME_FOE=${CMAKE_MATCH_1})
    endif()
    add_test(Play.${name} ${program} ${options})
    set_tests_properties(Play.${name} PROPERTIES WORKING_DIRECTORY ${folder} ENVIRONMENT "${environment}")
  endif()
endforeach()
